/*
 * Pins the two checks that guard account deletion: which typed text matches the account's email,
 * and which counts as a code rather than a password.
 */
import { expect, test } from 'vitest';
import { emailConfirms, proofIn } from './deletion';

// Two empty strings must not match, or an account without an address would be confirmed by an
// untouched field.
test.each([
  [' Robin@Example.com ', 'robin@example.com', true],
  ['ana@example.com', 'robin@example.com', false],
  ['', 'robin@example.com', false],
  ['', '', false],
  ['robin@example.com', undefined, false],
])('"%s" confirms %s: %s', (typed, email, confirms) => {
  expect(emailConfirms(typed, email)).toBe(confirms);
});

// Codes lose their spaces and come out in plain digits, while a password keeps even its outer
// spaces.
test.each([
  [' 123456 ', { code: '123456' }],
  ['123 456', { code: '123456' }],
  ['١٢٣٤٥٦', { code: '123456' }],
  ['12345678', { password: '12345678' }],
  [' a secret ', { password: ' a secret ' }],
])('"%s" proves it', (typed, proof) => {
  expect(proofIn(typed)).toEqual(proof);
});
