/*
 * Checks small helpers for queries, times, file paths, retry waits, e-mail addresses and paired
 * computers, partly as tables of an input and its result. The random source of the retry waits is
 * passed in, so the expected waits are fixed numbers.
 */
import { filePath } from '@ruvo/protocol/files/file-paths';
import { expect, test } from 'vitest';
import { qs } from './calls/query-string';
import { mergePairedComputers } from './computers/paired-computers';
import { isFullEmail } from './sign-in/email';
import { renewRetryMs } from './streams/backoff';
import { epochS } from './time-values';

test('a query holds what has a value', () => {
  // Null is written out as text, while undefined and the empty text drop their key.
  expect(qs({ path: 'a/b c', limit: undefined, q: '', none: null })).toBe('?path=a%2Fb+c&none=null');
  expect(qs({ limit: undefined, q: '' })).toBe('');
});

// Large numbers are read as milliseconds, so 1,700,000,000,500 is halved to no whole second but
// 1,700,000,000.5, while 100,000,000,000 still counts as seconds.
test.each([
  [1_700_000_000_500, 1_700_000_000.5],
  [1_700_000_000, 1_700_000_000],
  [100_000_000_000, 100_000_000_000],
  ['2023-11-14T22:13:20.500Z', 1_700_000_000.5],
  ['1700000000', 1_700_000_000],
  ['never', 0],
  ['', 0],
  [null, 0],
])('the time %j is %d seconds', (time, seconds) => {
  expect(epochS(time)).toBe(seconds);
});

// A width is rounded but never falls below 1, and it wins over thumb, as thumb wins over download.
test.each([
  [{}, ''],
  [{ width: 300.4, thumb: true }, '/img?w=300'],
  [{ width: 0.2 }, '/img?w=1'],
  [{ thumb: true, download: true }, '/thumb'],
  [{ preview: true }, '/preview'],
  [{ download: true }, '?download=1'],
])('the file as %j has the path …%s', (options, ending) => {
  expect(filePath('f 1', options)).toBe(`/u/ostrel-cloud/files/f%201${ending}`);
});

test('renewals are tried again more and more slowly', () => {
  // Chance moves a wait by a quarter: 5000 becomes 3750 at 0 and 6250 at 1. By attempt 5 the base
  // has reached its cap of 60,000.
  const waits = (random: number) => [0, 1, 2, 5, 50].map((attempt) => renewRetryMs(attempt, () => random));
  expect(waits(0)).toEqual([3750, 3750, 7500, 45_000, 45_000]);
  expect(waits(1)).toEqual([6250, 6250, 12_500, 75_000, 75_000]);
});

test.each([
  [' ann@example.org ', true],
  ['ann@bücher.рф', true],
  ['ann@example.xn--p1ai', true],
  ['ann@example', false],
  ['ann@example.o', false],
  ['ann@example.123', false],
  ['ann smith@example.org', false],
  ['ann@example..org', false],
  [`${'a'.repeat(243)}@example.org`, false],
])('%j is a whole e-mail address: %s', (text, whole) => {
  expect(isFullEmail(text)).toBe(whole);
});

test('paired computers that are away follow the connected ones', () => {
  const live = [{ id: 'c1', node_id: 'd1', name: 'Mac', os: 'macos', online: true }];
  const device = { id: 'd2', name: 'Studio', platform: 'node', os: 'linux', lastSeenAt: '2030-01-01' };
  // Each of these is left out for one reason: already connected as node d1, revoked, held by the
  // platform, or an android device.
  const hidden = [
    { ...device, id: 'd1' },
    { ...device, id: 'd3', revokedAt: '2030-01-01' },
    { ...device, id: 'd4', platformHeld: true },
    { ...device, id: 'd5', platform: 'android' },
  ];
  expect(mergePairedComputers(live, [device, ...hidden])).toEqual([
    ...live,
    {
      id: 'd2',
      name: 'Studio',
      os: 'linux',
      online: false,
      last_seen: '2030-01-01',
      caps: ['terminal'],
      computer: true,
    },
  ]);
  // With nothing to add, the very same array has to come back, not an equal copy.
  expect(mergePairedComputers(live, hidden)).toBe(live);
  expect(mergePairedComputers(live, null)).toBe(live);
});
