/*
 * Checks how `deviceRows` merges the computers with what is known of the chat, and how it orders
 * them. The table goes through the sources in turn: the server's list, the row in the list of
 * chats, and the chat's origin. The last test sends the sorted rows through `deviceStatusLine`.
 */
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { SessionDevices } from '@ruvo/client/chats/sessions-domain';
import type { Computer } from '@ruvo/client/computers/computer';
import { expect, test } from 'vitest';
import { deviceRows, deviceStatusLine } from './device-rows';

/**
 * The names follow the ids, so rows of equal rank come out in the alphabetical order of their ids.
 */
const computer = (id: string, more: Partial<Computer> = {}): Computer => ({
  id,
  name: `The ${id}`,
  os: 'macos',
  online: true,
  ...more,
});
/**
 * `laptop` can also be found by its `node_id`. `browser` is passed in each time but expected in no
 * result.
 */
const COMPUTERS = [
  computer('studio'),
  computer('laptop', { node_id: 'node-7', online: false }),
  computer('attic'),
  computer('browser', { caps: ['browser'] }),
];

const uses = (...ids: string[]): SessionDevices['devices'] =>
  ids.map((deviceId) => ({ deviceId, state: 'connected', isDefault: false }));
/**
 * The cast lets a case give just the fields that matter to it.
 */
const from = (row: object) => ({ id: 'chat', title: null, ...row }) as SessionRow;

// "*" is the one that is used first, "+" one that may be used.
test.each<[string, SessionDevices | null, SessionRow | undefined, string[]]>([
  ['a chat without any', null, undefined, ['attic', 'laptop', 'studio']],
  [
    'none is preferred',
    { devices: uses('attic', 'studio'), defaultDeviceId: null },
    undefined,
    ['*studio', '+attic', 'laptop'],
  ],
  [
    'two are preferred',
    { devices: uses('attic', 'studio').map((use) => ({ ...use, isDefault: true })), defaultDeviceId: null },
    undefined,
    ['*studio', '+attic', 'laptop'],
  ],
  [
    'one is known by its other id',
    { devices: uses('studio', 'node-7'), defaultDeviceId: 'node-7' },
    undefined,
    ['*laptop', '+studio', 'attic'],
  ],
  [
    'the preferred one is disconnected',
    { devices: [{ deviceId: 'attic', state: 'disconnected', isDefault: true }], defaultDeviceId: 'attic' },
    undefined,
    ['attic', 'laptop', 'studio'],
  ],
  [
    'only the list of chats knows',
    null,
    from({ devices: [{ id: 'attic', state: 'connected' }] }),
    ['*attic', 'laptop', 'studio'],
  ],
  [
    'only its origin is known',
    null,
    from({ origin: { kind: 'node', deviceId: 'laptop', name: 'The laptop', os: null } }),
    ['*laptop', 'attic', 'studio'],
  ],
])('%s', (_, list, chat, expected) => {
  // With two preferred, studio and attic both arrive as default. `attachedDevice` takes the first
  // in the order of `COMPUTERS`, which is studio, and attic is left as merely connected:
  // '*studio', '+attic', 'laptop'.
  const rows = deviceRows(COMPUTERS, list, chat);
  const marked = rows.map(({ id, connected, isDefault }) => `${isDefault ? '*' : connected ? '+' : ''}${id}`);
  expect(marked).toEqual(expected);
});

test('a computer says whether it is there and what it is to the chat', () => {
  // `uses` marks none as default, so `defaultDeviceId` alone puts laptop first. Studio follows as
  // connected, then attic.
  const list = { devices: uses('studio', 'laptop'), defaultDeviceId: 'laptop' };
  expect(deviceRows(COMPUTERS, list, undefined).map(deviceStatusLine)).toEqual([
    'Offline. Ruvo uses this one first.',
    'Online. Connected to this chat.',
    'Online. Not used in this chat.',
  ]);
});
