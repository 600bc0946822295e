// Keeps what one server's account stores on the device apart from that of another.

import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { KeyValueStore } from '../client-options';
import type { ServerEndpoints } from '../servers/server-discovery';

type ServerAddress = Partial<Pick<ServerEndpoints, 'origin' | 'apiUrl' | 'edgeUrl'>>;

/** The key prefix of a chosen server; the built-in service has none. */
export function serverScope(server?: ServerAddress | null): string {
  if (!server) return '';
  const address = [server.origin, server.apiUrl, server.edgeUrl].join('\n');
  return `srv.${bytesToHex(sha256(utf8ToBytes(address))).slice(0, 32)}.`;
}

export function scopedStore(store: KeyValueStore, server?: ServerAddress | null): KeyValueStore {
  if (!server) return store;
  const scope = serverScope(server);
  return {
    get: (key) => store.get(scope + key),
    set: (key, value) => store.set(scope + key, value),
    delete: (key) => store.delete(scope + key),
  };
}
