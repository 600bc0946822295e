import { isRefusal } from '@ruvo/client/calls/errors';
import { isConnected } from '@ruvo/protocol/starters/after-connect';
import { loadConnection } from './load-connection';

/**
 * Sends what connects a service. When the answer gets lost, people send it again, and the server refuses it then: it has
 * what it asked for.
 */
export async function handIn(id: string, send: () => Promise<unknown>): Promise<void> {
  try {
    await send();
  } catch (error) {
    const isDone = isRefusal(error, 404, 409) && isConnected(await loadConnection(id).catch(() => null));
    if (!isDone) throw error;
  }
}
