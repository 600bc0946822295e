// Lets the phone's own search find the user's chats, if they want that. Nothing of it ever fails for its caller.

import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { createTurns } from '@ruvo/client/in-turn';
import { SpotlightNative } from '#/platform/spotlight';
import { accountSignal } from '#/state/account/account-signal';
import { devicePref } from '#/state/storage/device-pref';
import { buildItems, parsePrefs, type SearchPrefs, sessionIdOf, signature } from './search-items';

export const spotlightPrefs = devicePref('ostrel.spotlight.v1', parsePrefs);

const inTurn = createTurns();
/** What the phone was given last. Nobody knows what an earlier run of the app has left. */
let applied: string | null = null;

export function spotlightSupported(): boolean {
  try {
    return SpotlightNative?.isSupported() === true;
  } catch {
    return false;
  }
}

export function syncSpotlight(chats: readonly SessionRow[], prefs: SearchPrefs): Promise<void> {
  const account = accountSignal();
  return inTurn(async () => {
    if (!SpotlightNative || account.aborted) return;
    const items = buildItems(chats, prefs);
    const next = signature(items);
    if (next === applied) return;
    if (items.length > 0) await SpotlightNative.replaceAll(items);
    else await SpotlightNative.removeAll();
    applied = next;
  }).catch(() => {});
}

export const clearSpotlight = (): Promise<void> =>
  inTurn(async () => {
    applied = null;
    await SpotlightNative?.removeAll();
  }).catch(() => {});

export async function wipeSpotlight(): Promise<void> {
  await clearSpotlight();
  await spotlightPrefs.reset();
}

/** Begins with the chat that opened the app. Returns what ends it. */
export function onSpotlightOpen(open: (sessionId: string) => void): () => void {
  const hear = (id: string | null) => {
    const sessionId = id && sessionIdOf(id);
    if (sessionId) open(sessionId);
  };
  try {
    hear(SpotlightNative?.consumeOpenedId() ?? null);
    const subscription = SpotlightNative?.addListener('onOpen', ({ id }) => hear(id));
    return () => subscription?.remove();
  } catch {
    return () => {};
  }
}
