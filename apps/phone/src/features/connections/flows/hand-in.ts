import { isConnected } from '@ruvo/protocol/starters/after-connect';
import { sure } from '#/state/connection/sure';
import { loadConnection } from './load-connection';

/** Sends what connects a service. A secret goes out once: another device's may have been taken in its place. */
export const handIn = (id: string, send: () => Promise<unknown>): Promise<unknown> =>
  sure(send, async () => (isConnected(await loadConnection(id)) ? true : undefined));
