/*
 * Pins which devices count as signed in and how the line below a device's name reads. The device
 * helper fills in the required fields, so each case states only what it is about.
 */
import type { DeviceRow } from '@ruvo/client/account/account-types';
import { expect, test } from 'vitest';
import { deviceLine, signedIn } from './device-words';

/**
 * A fixed clock keeps the ages stable: 11:55 is five minutes before it, whenever the tests run.
 */
const NOW = Date.parse('2026-03-04T12:00:00Z');
const device = (given: Partial<DeviceRow>): DeviceRow => ({ id: 'd', name: 'D', platform: 'ios', ...given });

// Two rows share the platform 'node', but the one with platformHeld stays in the list. The
// platform alone must not decide.
test('paired computers and removed devices are not signed in', () => {
  const rows = [
    device({ id: 'phone' }),
    device({ id: 'mac', platform: 'node' }),
    device({ id: 'held', platform: 'node', platformHeld: true }),
    device({ id: 'gone', revokedAt: '2026-01-01' }),
  ];
  expect(signedIn(rows).map(({ id }) => id)).toEqual(['phone', 'held']);
});

// A browser row without an os falls back to Chrome, and Safari goes without the word extension.
test.each([
  [device({ current: true }), 'iPhone · Online'],
  [device({ lastSeenAt: '2026-03-04T11:55:00Z' }), 'iPhone · Last seen 5 min ago'],
  [device({ platform: 'browser', os: 'edge' }), 'Edge extension'],
  [device({ platform: 'browser' }), 'Chrome extension'],
  [device({ platform: 'browser', os: 'safari' }), 'Safari'],
])('%j reads "%s"', (row, line) => {
  expect(deviceLine(row, NOW)).toBe(line);
});
