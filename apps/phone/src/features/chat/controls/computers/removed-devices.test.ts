/*
 * Checks what is said of a device that is gone, both in a message's label and for the computer on
 * which a chat ran. In both, a list that is still null must not make a device count as removed.
 */
import type { DeviceRow } from '@ruvo/client/account/account-types';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { expect, test } from 'vitest';
import { textOf } from '#/design/text/verbatim';
import { deviceLabel } from './device-label';
import { missingOrigin, wasRemoved } from './removed-origin';

/**
 * Any date will do for `revokedAt`, as the code just tests whether there is one.
 */
const DEVICES: DeviceRow[] = [
  { id: 'tablet', name: 'Tablet', platform: 'android' },
  { id: 'old', name: 'Old laptop', platform: 'desktop', revokedAt: '2029-01-01' },
];

// Undefined means that no label is shown.
test.each([
  ['phone', null, 'phone-portrait-outline From this device'],
  ['tablet', null, undefined],
  ['tablet', DEVICES, 'phone-portrait-outline From Tablet'],
  ['old', DEVICES, 'laptop-outline From Old laptop (removed)'],
  ['unknown', DEVICES, 'laptop-outline From a removed device'],
])('a message of the device "%s"', (id, devices, expected) => {
  const label = deviceLabel(id, 'phone', devices);
  expect(label && `${label.icon} ${textOf(label.text)}`).toBe(expected);
});

/**
 * The name in the origin is what `missingOrigin` returns, here 'Studio' even for the id 'tablet'.
 */
const ranOn = (deviceId: string) =>
  ({ id: 'chat', title: null, origin: { kind: 'node', deviceId, name: 'Studio', os: null } }) as SessionRow;

test('a computer counts as removed only when the account says so', () => {
  const computers = [{ id: 'studio', node_id: 'node-7', name: 'Studio', os: 'macos', online: true }];
  expect(missingOrigin(ranOn('node-7'), computers)).toBeNull();
  expect(missingOrigin(ranOn('tablet'), null)).toBeNull();
  expect(missingOrigin(ranOn('tablet'), computers)).toEqual({ id: 'tablet', name: 'Studio' });
  // An id that the account doesn't list counts as removed, just like a revoked one.
  expect(['tablet', 'old', 'unknown'].map((id) => wasRemoved(id, DEVICES))).toEqual([false, true, true]);
  expect(wasRemoved('old', null)).toBe(false);
});
