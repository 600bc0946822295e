import type { DeviceRow } from '../account/account-types';
import type { Computer } from './computer';

/** Whether the device is a computer that the account was paired with. */
export const isPairedComputer = ({ platform, platformHeld }: Pick<DeviceRow, 'platform' | 'platformHeld'>) =>
  platform === 'node' && !platformHeld;

/** The computers that are connected, then those that the account knows and that are away. */
export function mergePairedComputers(live: Computer[], devices?: DeviceRow[] | null): Computer[] {
  const known = new Set(live.flatMap(({ id, node_id }) => [id, node_id]));
  const away = (devices ?? []).filter(
    (device) => isPairedComputer(device) && !device.revokedAt && !known.has(device.id),
  );
  if (away.length === 0) return live;
  return [...live, ...away.map(offlineComputer)];
}

const offlineComputer = ({ id, name, os, lastSeenAt }: DeviceRow): Computer => ({
  id,
  name,
  os: os ?? '',
  online: false,
  last_seen: lastSeenAt,
  caps: ['terminal'],
  computer: true,
});

/** A connected browser is no computer of one's own. */
export const ownComputers = (computers: readonly Computer[] | null | undefined) =>
  (computers ?? []).filter(
    ({ computer, caps = [] }) =>
      computer !== false && (!caps.includes('browser') || caps.includes('terminal')),
  );

/** The id under which the account knows the computer: that renames and removes it. */
export function computerDeviceId(
  { id, node_id }: Pick<Computer, 'id' | 'node_id'>,
  devices: readonly DeviceRow[] | null | undefined,
) {
  const row = (devices ?? []).find(
    (device) =>
      device.platform === 'node' && !device.revokedAt && (device.id === id || device.id === node_id),
  );
  return row?.id ?? (node_id || id);
}
