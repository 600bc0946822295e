// Which scopes to ask a service for, and what a grant of scopes allows.

import type { AccessOption, CatalogEntry } from './catalog-entry';

export interface AccessStatus {
  id: string;
  write: boolean;
  on: boolean;
}

/** Scopes as the service reported them; "?" among them means that nobody knows. */
type Grant = readonly string[] | null | undefined;

const PREFIXES = ['https://www.googleapis.com/auth/', 'https://graph.microsoft.com/'];

/** The form in which scopes are compared. */
export function normScope(scope: string) {
  let text = scope.trim().toLowerCase();
  for (const prefix of PREFIXES) if (text.startsWith(prefix)) text = text.slice(prefix.length);
  return text;
}

/** What a grant covers, with all that its scopes include. */
export function expandGrant({ implies = {} }: CatalogEntry, grant: readonly string[]) {
  // A set also gives what is added while it is gone through.
  const covered = new Set(grant.map(normScope));
  const included = new Map(
    Object.entries(implies).map(([scope, list]) => [normScope(scope), list.map(normScope)]),
  );
  for (const scope of covered) for (const more of included.get(scope) ?? []) covered.add(more);
  return covered;
}

const isKnown = (grant: Grant): grant is readonly string[] => !!grant && !grant.includes('?');

export function accessState(entry: CatalogEntry, grant: Grant): AccessStatus[] {
  const covered = isKnown(grant) ? expandGrant(entry, grant) : null;
  return (entry.access ?? []).map(({ id, write = false, scopes }) => ({
    id,
    write,
    on: !covered || scopes.every((scope) => covered.has(normScope(scope))),
  }));
}

/** Whether something can't be read. What can't be changed limits nothing. */
export const isLimited = (access: readonly AccessStatus[]) => access.some(({ write, on }) => !write && !on);

interface ScopeRequest {
  /** An access option, or "base" for all that reads. */
  add?: string;
  only?: string;
  /** Adds to what the service has already granted. */
  incremental?: boolean;
  granted?: Grant;
}

/** The scopes to ask a service for. */
export function requestScopes(entry: CatalogEntry, request: ScopeRequest) {
  const asked = [...(entry.scopes ?? []), ...optionsToAsk(entry, request).flatMap(({ scopes }) => scopes)];
  const first = new Map<string, string>();
  for (const scope of asked) if (!first.has(normScope(scope))) first.set(normScope(scope), scope);
  return [...first.values()];
}

function optionsToAsk(entry: CatalogEntry, { add, only, incremental, granted }: ScopeRequest) {
  const options = entry.access ?? [];
  const reads = options.filter(({ write }) => !write);
  const added = options.filter(({ id }) => id === add && add !== 'base');
  if (incremental) {
    const alone = reads.filter(({ id }) => id === only);
    if (alone.length > 0) return alone;
    if (add && isKnown(granted)) {
      const on = optionsOn(entry, granted);
      return add === 'base' ? reads.filter((option) => !on.includes(option)) : added;
    }
  }
  const kept = granted ? optionsOn(entry, granted).filter(({ write }) => write) : [];
  return [...reads, ...kept, ...added];
}

function optionsOn(entry: CatalogEntry, grant: Grant): AccessOption[] {
  const state = accessState(entry, grant);
  return (entry.access ?? []).filter((_, i) => state[i]?.on);
}

const CHANGES = ['POST', 'PUT', 'PATCH', 'DELETE'];

/** The write option that an outgoing request needs. `reactive`: the service has refused the request. */
export function accessForRequest(
  { access = [] }: CatalogEntry,
  method: string,
  host: string,
  path: string,
  { reactive = false } = {},
) {
  const verb = method.toUpperCase();
  const writes = access.filter(({ write }) => write);
  const needed = writes.find(({ rules = [] }) =>
    rules.some(
      ({ m, h, p }) => m.includes(verb) && (!h || h.toLowerCase() === host.toLowerCase()) && p.test(path),
    ),
  );
  const only = reactive && CHANGES.includes(verb) && writes.length === 1 ? writes[0] : undefined;
  return (needed ?? only)?.id ?? null;
}

/** The access option that gives one of the scopes named in a text. */
export function accessForScope({ access = [] }: CatalogEntry, text: string) {
  const named = text
    .split(/[\s,]+/)
    .filter(Boolean)
    .map(normScope);
  return access.find(({ scopes }) => scopes.some((scope) => named.includes(normScope(scope))))?.id ?? null;
}
