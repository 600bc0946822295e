// What rings, and what shows, while the app is open.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { inForeground } from '#/platform/foreground';
import type { Arrival, Notice } from '#/platform/notice';
import { getState, subscribe } from '#/state/account/account-store';
import { viewingSession } from '#/state/chats/viewing-session';
import { shouldShowForeground } from './notice-data';
import { noticeOwners } from './notice-owners';
import { applyClear, showBadge } from './shown-notices';

/**
 * Shared by the early exits below, where nothing may show or ring.
 */
const HIDDEN: Arrival = { shown: false, rings: false };

/** Whose notification it is can't be told before. */
const booted = () =>
  new Promise<void>((resolve) => {
    if (getState().booted) return resolve();
    // Waits for the first state that has booted, then stops listening, so later changes don't
    // reach it.
    const stop = subscribe(({ booted }) => {
      if (!booted) return;
      stop();
      resolve();
    });
  });

export async function decideArrival(notice: Notice): Promise<Arrival> {
  await booted();
  // While signed out, applyClear isn't even called. What applyClear reports as handled stays
  // hidden too, before showBadge or any owner is reached.
  if (!getState().signedIn || (await applyClear(notice.data))) return HIDDEN;
  void showBadge(recordOf(notice.data).badge);
  for (const { shows } of noticeOwners) {
    // An owner that fails counts as one that answered null, so the next one is asked.
    const answer = await shows(notice).catch(() => null);
    // False ends the search as well; only null passes the notice on.
    if (answer !== null) return { shown: answer, rings: answer };
  }
  const view = { active: inForeground(), openSessionId: viewingSession() };
  // What no owner claims doesn't ring here, even when it shows.
  return { shown: shouldShowForeground(notice.data, view), rings: false };
}
