/*
 * Turns the vault's untyped answer into items and words them for the credentials screen. Services
 * are looked up in the CONNECTIONS catalog, and one that isn't there is shown under its raw id.
 */
import { readRows } from '@ruvo/client/calls/read-rows';
import { CONNECTIONS } from '@ruvo/protocol/connections/catalog';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { agoPhrase } from '#/i18n/ages';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';

/** Something that the vault keeps. What it says stays there. */
export interface VaultItem {
  id: string;
  /** Of the catalog, or a name that it doesn't know. */
  service: string;
  name?: string | null;
  createdAt?: string;
  lastUsedAt?: string | null;
}

/**
 * The callback gives null for a row without a text id and service. The other fields are cast
 * without a check.
 */
export const vaultItemsIn = (answer: unknown): VaultItem[] =>
  readRows(answer, (item) => {
    const { id, service } = recordOf(item);
    return isText(id) && isText(service) ? (item as VaultItem) : null;
  });

const entryOf = (service: string) => CONNECTIONS.find(({ id }) => id === service);

export function serviceLabel(service: string): string {
  const entry = entryOf(service);
  return entry ? serviceName(entry) : service;
}

/** Logins of single sites, and keys, are no connections. */
const ALONE = new Set(['site_logins', 'custom_api']);
/**
 * False for a service outside the catalog, and for 'site_logins' and 'custom_api' even if the
 * catalog has them.
 */
export const disconnectsCard = (service: string) => Boolean(entryOf(service)) && !ALONE.has(service);

export function titleOf({ service, name }: VaultItem): string {
  const label = serviceLabel(service);
  // The item's own name is added only where it differs from both the service id and the catalog's
  // name, so that the title doesn't say the same thing twice.
  return joined(label, name !== service && name !== entryOf(service)?.name && name);
}

/**
 * An item without a lastUsedAt reads as never used. Passing now fixes the moment that both ages
 * are counted from.
 */
export function vaultMeta({ createdAt, lastUsedAt }: VaultItem, now?: number): string {
  const used = lastUsedAt ? agoPhrase(lastUsedAt, now, 'used') : tr('never used');
  return joined(agoPhrase(createdAt, now, 'Saved'), used);
}
