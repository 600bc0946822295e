/*
 * Pins how a pair code is read, how the asking device is described and how its owner's answer
 * turns into a server call. Typed text and scanned links both end as four characters, a hyphen and
 * four more, or as null. The approval test hands in a small fake client that records its calls, so
 * both the result and the order of requests can be checked without a network.
 */
import { expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import { approvePairing, isPairCodeRejected } from './approve-pairing';
import { normalizePairCode, pairCodeFrom, pairWebLink } from './pair-code';
import { friendlyOs, pairFacts, requesterText } from './pair-facts';

test.each([
  ['abcd 2345', 'ABCD-2345'],
  ['abcd\u20132345', 'ABCD-2345'],
  [' ABCD2345 ', 'ABCD-2345'],
  ['abcd २३४५', 'ABCD-2345'],
  ['ａｂｃｄ－２３４５', 'ABCD-2345'],
  ['IOIO-2345', 'IOIO-2345'],
  ['abcd--2345', null],
  ['abcd-2341', null],
  ['abcd-23456', null],
])('a typed code: %j', (text, code) => expect(normalizePairCode(text)).toBe(code));

// When a link carries both parameters, `pair` wins over `code`. The host must match as a whole, so
// one that merely begins with ruvo.ai gives null, and home.example passes because the call below
// lists it.
test.each([
  ['ostrel://pair?code=abcd-2345', 'ABCD-2345'],
  ['morvane:///pair?code=abcd-2345', 'ABCD-2345'],
  ['ostrel://pay?code=abcd-2345', null],
  ['https://ruvo.ai/app/devices/?code=WXYZ-2345&pair=abcd-2345', 'ABCD-2345'],
  ['https://home.example/pair?code=abcd-2345', 'ABCD-2345'],
  ['https://ruvo.ai.evil.example/pair?code=abcd-2345', null],
  ['http://ruvo.ai/pair?code=abcd-2345', null],
  ['https://ruvo.ai/pair', null],
  ['', null],
])('a scanned code: %s', (text, code) => expect(pairCodeFrom(text, ['home.example'])).toBe(code));

test('a link for a code reads back', () => {
  // The base ends in two slashes and the code lacks its hyphen, so this covers the tidying of
  // both.
  expect(pairCodeFrom(pairWebLink('https://ruvo.ai//', 'abcd2345'))).toBe('ABCD-2345');
});

// "machine" must not be taken for a Mac just because it begins with "mac". Windows 11 still
// reports version 10.0, so the build number decides: 22631 gives 11 and 19045 gives 10.
test.each([
  ['Mac OS X 10.15', 'macOS 10.15'],
  ['macos x 10.15', 'macOS'],
  ['Darwin 23.1.0', 'macOS'],
  ['machine', 'machine'],
  ['Windows 10.0.22631', 'Windows 11'],
  ['Windows 10.0.19045', 'Windows 10'],
  ['Windows 7', 'Windows 7'],
  ['win32', 'Windows'],
  ['Linux 6.1', 'Linux'],
  [' Haiku ', 'Haiku'],
  [null, ''],
])('the system %s is called %s', (os, name) => expect(friendlyOs(os)).toBe(name));

// Chrome's agent also names Safari, so Chrome has to be recognised first. Safari's version comes
// from `Version/`, not from the number after `Safari/`.
test.each([
  ['ruvo-cli/1.2', 'Ruvo command line'],
  ['ostrel-node 0.3', 'Ruvo AI app'],
  ['Mozilla/5.0 (X11) AppleWebKit/537.36 Chrome/120.0.0.0 Safari/537.36', 'Chrome 120'],
  ['Mozilla/5.0 (Macintosh) Version/17.2 Safari/605.1.15', 'Safari 17.2'],
  ['curl/8.4 (x)', 'curl/8.4'],
  ['a'.repeat(100), 'a'.repeat(48)],
])('the program %s is called %s', (agent, name) => {
  expect(requesterText({ ip: ' 203.0.113.7 ', agent })).toBe(`203.0.113.7 · ${name}`);
});

test('a browser keeps its own words', () => {
  expect(pairFacts({ name: 'Chrome', os: 'Darwin', platform: 'browser' })).toEqual({
    name: 'Chrome',
    os: 'Darwin',
    kind: 'browser',
    from: '',
  });
});

test('a device joins only when its owner agrees', async () => {
  const calls: string[] = [];
  const client = {
    pairInfo: async () => ({ name: 'Studio', os: 'Darwin' }),
    approveNode: async (code: string) => {
      calls.push(`approve ${code}`);
      return { name: 'Studio', deviceId: 'd1' };
    },
    // The refusal fails on purpose: the owner still gets "declined" below, whether or not the
    // server heard it.
    denyPairing: async (code: string) => {
      calls.push(`deny ${code}`);
      throw new Error('offline');
    },
  };
  expect(await approvePairing(client, 'A', { ask: async () => false })).toEqual({ status: 'declined' });
  // `ask` agrees only if it is given the friendly name, so this also proves that "Darwin" was
  // turned into "macOS" before the question.
  expect(await approvePairing(client, 'B', { ask: async ({ os }) => os === 'macOS' })).toMatchObject({
    status: 'approved',
    deviceId: 'd1',
  });
  expect(calls).toEqual(['deny A', 'approve B']);
});

// Status and error code count together: "invalid" rejects the code with 400 but not with 409, and
// a failed connection says nothing about the code.
test('a code is rejected only when the server says so', () => {
  const errors = [
    new OstrelApiError(404, 'http_404', ''),
    new OstrelApiError(400, 'invalid', ''),
    new OstrelApiError(409, 'invalid', ''),
    new TypeError('offline'),
  ];
  expect(errors.map(isPairCodeRejected)).toEqual([true, true, false, false]);
});
