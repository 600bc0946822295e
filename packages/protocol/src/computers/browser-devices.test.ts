import { expect, it } from 'vitest';
import { type DeviceRow, deviceBaseName, isBrowserOs, isChromiumOs, replacedBy } from './browser-devices';

it('knows browsers in any letter case', () => {
  expect(['Safari', 'windows', '', undefined].map(isBrowserOs)).toEqual([true, false, false, false]);
  expect(['BRAVE', 'safari', 'firefox'].map(isChromiumOs)).toEqual([true, false, false]);
});

it.each([
  [' Chrome on Mac  12 ', 'chrome on mac'],
  ['Chrome 2 3', 'chrome 2'],
  ['Chrome 2026', 'chrome 2026'],
  ['Chrome2', 'chrome2'],
])('files %s under %s', (name, base) => {
  expect(deviceBaseName(name)).toBe(base);
});

it('maps a browser that is gone to its newest namesake', () => {
  const browser = (id: string, day: number, changes: Partial<DeviceRow> = {}): DeviceRow => ({
    id,
    name: `Chrome ${day}`,
    platform: 'browser',
    os: 'chrome',
    createdAt: `2026-01-0${day}T00:00:00Z`,
    ...changes,
  });
  const devices = [
    browser('old', 1),
    browser('answers', 1),
    browser('silent', 1),
    browser('new', 2),
    browser('newest', 3),
    browser('newest too', 3),
    browser('revoked', 4, { revokedAt: '2026-01-05T00:00:00Z' }),
    browser('other os', 5, { os: undefined }),
    browser('phone', 6, { platform: 'android' }),
  ];
  const answers = new Map([
    ['answers', true],
    ['silent', undefined],
  ]);
  const test = (id: string) => (answers.has(id) ? answers.get(id) : false);
  expect([...replacedBy(devices, test)]).toEqual([
    ['old', 'newest'],
    ['new', 'newest'],
  ]);
});
