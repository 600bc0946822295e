/*
 * Applies one change at a time to a valid setup request and checks whether the schema still
 * accepts it.
 */
import { expect, it } from 'vitest';
import { SetupInitRequest } from './self-hosted';

const setup = {
  setupToken: 't',
  email: 'owner@example.com',
  password: 'x'.repeat(8),
  registrationMode: 'open',
  device: { name: 'Mac', platform: 'desktop', publicKey: 'k' },
};

// A change replaces whole top-level fields, so the device case must spread the original device to
// differ in its name alone. 7 and 81 lie just outside the limits of 8 and 80.
it.each([
  [{}, true],
  [{ password: 'x'.repeat(7) }, false],
  [{ name: '' }, false],
  [{ device: { ...setup.device, name: 'n'.repeat(81) } }, false],
  [{ llm: { provider: 'ollama', baseUrl: 'http://127.0.0.1:11434' } }, true],
  [{ llm: { provider: 'ollama', baseUrl: 'file:///etc/passwd' } }, false],
])('a setup with %o is valid: %s', (change, valid) => {
  expect(SetupInitRequest.safeParse({ ...setup, ...change }).success).toBe(valid);
});
