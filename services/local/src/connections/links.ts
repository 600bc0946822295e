// How each outside service stands with an account. Every change goes out to all of the account's devices.

import { accessState, isLimited, requestScopes } from '@ruvo/protocol/connections/access-scopes';
import { CONNECTIONS, catalogEntry } from '@ruvo/protocol/connections/catalog';
import type { CatalogEntry } from '@ruvo/protocol/connections/catalog-entry';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { ownState } from '../own-state';
import { notFound } from '../refusal';
import { bringCalendar, takeCalendar } from '../time/linked-calendars';
import type { Account } from '../world';

interface Link {
  state: 'not_connected' | 'connecting' | 'connected' | 'needs_attention';
  account: string | null;
  /** The scopes that the service has granted. */
  granted: string[];
  browsers?: { online: boolean }[];
}

/** This server lacks what these need. */
const NOT_YET = new Set(['strava', 'oura', 'docusign', 'signal', 'salesforce', 'temu']);

const NONE: Link = { state: 'not_connected', account: null, granted: [] };

const linksOf = ownState((_account: Account) => new Map<string, Link>());

export const linkOf = (account: Account, id: string): Link => linksOf(account).get(id) ?? NONE;

export function changeLink(account: Account, id: string, changes: Partial<Link>) {
  linksOf(account).set(id, { ...linkOf(account, id), ...changes });
  if (changes.state === 'connected') bringCalendar(account, id);
  account.announce('connection', { id });
}

export function cutLink(account: Account, id: string) {
  changeLink(account, id, NONE);
  takeCalendar(account, id);
}

export const isLinked = (account: Account, id: string) => linkOf(account, id).state === 'connected';

export function entryOf(id: string): CatalogEntry {
  const entry = catalogEntry(id);
  if (!entry || NOT_YET.has(id)) throw notFound('service');
  return entry;
}

/** All that reads, and what else was asked for. */
export const scopesFor = (entry: CatalogEntry, granted: string[], add?: string) =>
  requestScopes(entry, { granted, add });

export const connectionsOf = (account: Account): Connection[] =>
  CONNECTIONS.map((entry) => {
    const { id, name, icon, auth, unlocks, fields } = entry;
    const { state, account: name_, granted, browsers } = linkOf(account, id);
    const access = state === 'connected' ? accessState(entry, granted) : [];
    return {
      id,
      name,
      icon,
      kind: auth,
      state,
      account: name_,
      unlocks: [...unlocks],
      configured: !NOT_YET.has(id),
      fields: fields && [...fields],
      access,
      limited: isLimited(access),
      browsers,
    };
  });
