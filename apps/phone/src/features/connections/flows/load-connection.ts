import type { Connection } from '@ruvo/protocol/connections/connection';
import { getState } from '#/state/account/account-store';
import { refreshConnections } from '#/state/lifecycle/account-loads';

/** Only a list that was loaded just now can tell how a service stands. Fails when there is none. */
export async function loadConnection(id: string): Promise<Connection | null> {
  await refreshConnections();
  const { connections, failures } = getState();
  if (!connections || failures.connections) throw new Error(failures.connections);
  return connections.find((connection) => connection.id === id) ?? null;
}
