// A starter may have to wait until its service is connected.

/** A connection to an outside service, as far as starters ask about it. */
export interface StarterConnection {
  id: string;
  name: string;
  state: string;
  /** The server offers it. */
  configured?: boolean;
  needsReconnect?: boolean;
}

export const isConnected = (connection?: StarterConnection | null): boolean =>
  connection?.state === 'connected' && !connection.needsReconnect;

export const CONNECT_PENDING_MS = 15 * 60 * 1000;

interface PendingStarter {
  /** The connection as it is now. */
  conn?: StarterConnection | null;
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
