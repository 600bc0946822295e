import { isConnected } from '@ruvo/protocol/starters/after-connect';
import { accountSignal } from '#/state/account/account-signal';
import { cannotTell, sure, type Tell } from '#/state/connection/sure';
import { loadConnection } from './load-connection';

/** Sends a token that connects a service. It goes out once: another device's may have been taken in its place. */
export async function handIn(id: string, send: () => Promise<unknown>, tell?: Tell): Promise<unknown> {
  const account = accountSignal();
  const isThere = async () => isConnected(await loadConnection(id)) || undefined;
  // A service that was connected before looks the same with another token.
  return sure(send, (await isThere()) ? cannotTell : isThere, { account, tell });
}
