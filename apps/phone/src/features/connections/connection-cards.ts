// One card for each service: what the server says of it, on top of what the catalogue knows.

import { CONNECTIONS } from '@ruvo/protocol/connections/catalog';
import type { CatalogEntry } from '@ruvo/protocol/connections/catalog-entry';
import type { Connection } from '@ruvo/protocol/connections/connection';

/** Optional members are there only when they say something. */
export interface ConnectionCard extends Connection {
  icon: string;
  kind: NonNullable<Connection['kind']>;
  account: string | null;
  unlocks: string[];
  configured: boolean;
}

/** In the catalogue's order; what only the server knows comes last. */
export function mergeConnections(
  listed: readonly Connection[] | null,
  catalog: readonly CatalogEntry[] = CONNECTIONS,
): ConnectionCard[] {
  const byId = new Map((listed ?? []).map((connection) => [connection.id, connection]));
  const known = catalog.map((entry) => cardOf(entry, byId.get(entry.id)));
  for (const { id } of catalog) byId.delete(id);
  return [...known, ...Array.from(byId.values(), foreignCard)];
}

function cardOf(entry: CatalogEntry, server: Partial<Connection> = {}): ConnectionCard {
  const kind = server.kind ?? entry.auth;
  const fields = server.fields ?? entry.fields;
  const { unlocks = [], access = [], browsers = [] } = server;
  return {
    id: entry.id,
    name: server.name ?? entry.name,
    icon: server.icon ?? entry.icon,
    kind,
    state: server.state ?? 'not_connected',
    account: server.account ?? null,
    unlocks: [...(unlocks.length > 0 ? unlocks : entry.unlocks)],
    configured: server.configured ?? server.id !== undefined,
    ...(fields && { fields: [...fields] }),
    ...(server.needsReconnect && kind === 'shop_install' && { needsReconnect: true }),
    ...(access.length > 0 && { access }),
    ...(server.limited && { limited: true }),
    ...(browsers.length > 0 && { browsers }),
  };
}

/** A newer server may know services that this app doesn't. */
const foreignCard = (server: Connection): ConnectionCard => ({
  ...server,
  name: server.name || server.id,
  icon: server.icon ?? 'link',
  kind: server.kind ?? 'oauth',
  account: server.account ?? null,
  unlocks: server.unlocks ?? [],
  configured: server.configured ?? true,
});

/** Whether an extension is connected, and all its browsers are away. */
export const browserOffline = ({ kind, state, browsers = [] }: Connection) =>
  kind === 'extension' &&
  state === 'connected' &&
  browsers.length > 0 &&
  browsers.every(({ online }) => !online);

export const attentionCount = (cards: readonly Connection[]) =>
  cards.filter((card) => card.state === 'needs_attention' || browserOffline(card)).length;
