// A starter may have to wait until its service is connected.

import type { Connection } from '../connections/connection';

export const isConnected = (connection?: Connection | null): boolean =>
  connection?.state === 'connected' && !connection.needsReconnect;

export const CONNECT_PENDING_MS = 15 * 60 * 1000;

interface PendingStarter {
  /** The connection as it is now. */
  conn?: Connection | null;
  /** When the starter was pressed. */
  startedAt: number;
  now: number;
  /** The chat has no turns. */
  stillEmpty: boolean;
  sent: boolean;
}

/** What becomes of a starter that waits for its service. */
export function afterConnect(pending: PendingStarter): 'drop' | 'send' | 'wait' {
  const { conn, startedAt, now, stillEmpty, sent } = pending;
  if (now - startedAt >= CONNECT_PENDING_MS || !stillEmpty || sent) return 'drop';
  return isConnected(conn) ? 'send' : 'wait';
}
