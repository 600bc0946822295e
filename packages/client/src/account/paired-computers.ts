import type { DeviceRow } from './account-types';

/** A computer that the assistant may work on. */
export interface Computer {
  id: string;
  node_id?: string;
  name: string;
  os: string;
  online: boolean;
  last_seen?: string | null;
  /** What it can do, such as "terminal". */
  caps?: string[];
  computer?: boolean;
}

/** The computers that are connected, then those that the account knows and that are away. */
export function mergePairedComputers(live: Computer[], devices?: DeviceRow[] | null): Computer[] {
  const known = new Set(live.flatMap(({ id, node_id }) => [id, node_id]));
  const away = (devices ?? []).filter(
    ({ id, platform, platformHeld, revokedAt }) =>
      platform === 'node' && !platformHeld && !revokedAt && !known.has(id),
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
