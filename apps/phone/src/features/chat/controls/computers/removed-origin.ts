import type { DeviceRow } from '@ruvo/client/account/account-types';
import { originOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import type { Computer } from '@ruvo/client/computers/computer';

/** The computer on which the chat ran, if it isn't among the user's computers. Its name is empty when it had none. */
export function missingOrigin(chat: SessionRow | undefined, computers: Computer[] | null) {
  const origin = originOf(chat);
  const id = origin?.kind === 'node' ? origin.deviceId : null;
  if (!id || !computers || computers.some((known) => known.id === id || known.node_id === id)) return null;
  return { id, name: chat?.origin?.name ?? '' };
}

/** A computer that is away may be missing from an answer. Only the account's devices tell that it was removed. */
export const wasRemoved = (deviceId: string, devices: DeviceRow[] | null): boolean =>
  devices?.every(({ id, revokedAt }) => id !== deviceId || Boolean(revokedAt)) ?? false;
