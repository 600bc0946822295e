import { joined, named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import type { StoreState } from '#/state/account/account-store';

/** What tells that something waits, by the names under which people know it. */
const LISTS: [field: keyof StoreState, name: string][] = [
  ['sessions', 'Chats'],
  ['needsYou', 'Chats'],
  ['handedPages', 'Ruvo’s browser'],
  ['nodeApprovals', 'Computers'],
  ['payments', 'Payments'],
  ['credentialRequests', 'Credential requests'],
  ['connections', 'Connections'],
];

/** With more than these, the connection is at fault, and not a list. */
const NAMED = 3;

/** Says which lists of the inbox couldn't be loaded, and why. */
export function failedLists(
  failures: StoreState['failures'],
  invitesFailure: string | null,
): string | undefined {
  const listed = [
    ...LISTS.map(([field, name]) => [name, failures[field]]),
    ['Class invites', invitesFailure],
  ];
  const names = new Map<string, Set<string>>();
  for (const [name, why] of listed) {
    if (name && why) names.set(why, (names.get(why) ?? new Set()).add(tr(name)));
  }
  const [reason] = names.keys();
  if (!reason) return undefined;
  if (new Set([...names.values()].flatMap((some) => [...some])).size > NAMED) return tr(reason);
  return Array.from(names, ([why, lists]) => named(joined(...lists), tr(why))).join('\n');
}
