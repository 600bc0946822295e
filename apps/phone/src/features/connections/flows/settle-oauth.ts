import type { Connection } from '@ruvo/protocol/connections/connection';
import { isConnected } from '@ruvo/protocol/starters/after-connect';

interface SettleServices {
  /** Fails when it couldn't be read. */
  read: (id: string) => Promise<Connection | null>;
  cancel: (id: string, flowId: string) => Promise<unknown>;
  sleep: (ms: number) => Promise<unknown>;
}

interface ClosedSignIn {
  /** Of the service. */
  id: string;
  flowId?: string;
  /** "success" when the page led back to the app, anything else when somebody closed it. */
  browser: string;
}

interface Settled {
  kind: 'connected' | 'cancelled';
  /** As it was read last. */
  connection: Connection | null;
}

/** Each before one more look: the server may hear of the sign-in later than the app. */
const WAITS_MS = [0, 700, 1500];
const WAIT_AFTER_SUCCESS_MS = 3000;

/** Finds out whether somebody who has come back from a service's sign-in page is signed in there. */
export async function settleOAuth(
  { read, cancel, sleep }: SettleServices,
  { id, flowId, browser }: ClosedSignIn,
): Promise<Settled> {
  let connection: Connection | null = null;
  const settled = (): Settled => ({
    kind: isConnected(connection) ? 'connected' : 'cancelled',
    connection,
  });
  for (const wait of browser === 'success' ? [...WAITS_MS, WAIT_AFTER_SUCCESS_MS] : WAITS_MS) {
    if (wait > 0) await sleep(wait);
    const answer = await read(id).catch(() => undefined);
    if (answer === undefined) continue;
    connection = answer;
    const isOpen = connection?.state === 'connecting' || connection?.state === 'connected';
    if (isConnected(connection) || !isOpen) return settled();
  }
  if (flowId && connection?.state === 'connecting') {
    await cancel(id, flowId).catch(() => {});
    connection = await read(id).catch(() => connection);
  }
  return settled();
}
