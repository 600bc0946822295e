import { expect, test } from 'vitest';
import { emailConfirms, proofIn } from './deletion';

test.each([
  [' Robin@Example.com ', 'robin@example.com', true],
  ['ana@example.com', 'robin@example.com', false],
  ['', 'robin@example.com', false],
  ['', '', false],
  ['robin@example.com', undefined, false],
])('"%s" confirms %s: %s', (typed, email, confirms) => {
  expect(emailConfirms(typed, email)).toBe(confirms);
});

test.each([
  ['123456', false, { password: '123456' }],
  [' 123456 ', true, { code: '123456' }],
  ['١٢٣٤٥٦', true, { code: '123456' }],
  ['١٢٣٤٥٦', false, { password: '١٢٣٤٥٦' }],
  [' a secret ', true, { password: ' a secret ' }],
])('"%s" proves it, with a code sent: %s', (typed, isSent, proof) => {
  expect(proofIn(typed, isSent)).toEqual(proof);
});
