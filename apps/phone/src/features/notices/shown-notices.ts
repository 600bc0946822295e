// Takes away what no longer needs to be shown, and keeps the number on the app's icon. None of this ever fails: it tidies up.

import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import type { Notice } from '#/platform/notice';
import { badgeCount, dismissNotice, setBadgeCount, shownNotices } from '#/platform/notifications';
import { newestWins } from '#/state/account/newest-wins';
import { ostrel } from '#/state/connection/ostrel';
import { badgeOf, clearMessage, isSeenIn, matchesTag, sessionNotice } from './notice-data';
import { isNeedsYouKind } from './notice-kinds';

const needsYou = ({ data }: Notice) => isNeedsYouKind(recordOf(data).kind);

const shown = () => shownNotices().catch((): Notice[] => []);
export const dismiss = (id: string) => dismissNotice(id).catch(() => {});
const dismissAll = (notices: Notice[]) => Promise.all(notices.map(({ id }) => dismiss(id)));

/** How often the number has changed: an answer that was asked for before that is out of date. */
let badgeChanges = 0;

export async function showBadge(count: unknown) {
  const badge = badgeOf({ badge: count });
  if (badge === null) return;
  badgeChanges += 1;
  await setBadgeCount(badge).catch(() => {});
}

export async function lowerBadge() {
  const count = await badgeCount().catch(() => 0);
  if (count > 0) await showBadge(count - 1);
}

/** False for what is no clear message. */
export async function applyClear(data: unknown): Promise<boolean> {
  const clear = clearMessage(data);
  if (!clear) return false;
  const { tag, badge } = clear;
  await dismissAll((await shown()).filter((notice) => notice.id === tag || matchesTag(notice.data, tag)));
  await showBadge(badge);
  return true;
}

/** The user has the chat before them. */
export async function clearDelivered(sessionId: string) {
  const seen = (await shown()).filter(({ data }) => isSeenIn(data, sessionId));
  await dismissAll(seen);
  if (seen.some(needsYou)) await lowerBadge();
}

/** Asks the server what still needs the user. */
export const reconcile = newestWins(async (signal) => {
  // What arrives while the server answers may be missing in its answer.
  const before = await shown();
  const changesBefore = badgeChanges;
  const answer = await ostrel.needsYou().catch(() => null);
  if (!answer || signal.aborted) return false;
  const { chats, count } = recordOf(answer);
  const waiting = new Set(listOf(chats).filter(isText));
  const isSettled = (notice: Notice) => {
    const chat = sessionNotice(notice.data)?.sessionId;
    return chat !== undefined && needsYou(notice) && !waiting.has(chat);
  };
  await dismissAll(before.filter(isSettled));
  if (typeof count === 'number' && !signal.aborted && badgeChanges === changesBefore) await showBadge(count);
});

export async function reconcileShown() {
  if ((await shown()).some(needsYou)) await reconcile();
}
