/*
 * Runs isSafePage over addresses that should and shouldn't open, against a server reached without
 * encryption.
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { isSafePage } from './open-link';

vi.mock('#/state/connection/server-choice', () => ({ API_URL: 'http://ruvo.local:8787' }));

test.each([
  ['https://accounts.google.com/o/oauth2?scope=a', true],
  ['HTTPS://t.me/ruvo_bot', true],
  ['http://ruvo.local:8787/sign-in', true],
  ['http://ruvo.local', true],
  ['http://accounts.google.com', false],
  ['http://ruvo.local.example/', false],
  ['http://ruvo.local@example.com/', false],
  ['https://ruvo.local\\@example.com', false],
  ['javascript:alert(1)//https://a.example', false],
  ['intent://scan/#Intent;scheme=https;end', false],
  ['morvane://connections', false],
  ['https:/a.example', false],
  [' https://a.example', false],
  [undefined, false],
])('%s may open: %s', (address, may) => {
  expect(isSafePage(address)).toBe(may);
});
