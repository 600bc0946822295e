// The assistant's browser is the same for all chats, and no tab says whose it is. This is what the phone has seen.

import { isRunning, listTime, type SessionRow } from '@ruvo/client/chats/session-rows';
import type { BrowserTab } from '@ruvo/protocol/computers/remote-browser';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';

const seen = new WeakMap<AbortSignal, Map<string, string>>();

/** The chat's run is at work in these tabs, unless that may be another chat's. */
export function noteAtWork(sessionId: string, tabs: readonly BrowserTab[]) {
  if (getState().sessions.some((row) => row.id !== sessionId && isRunning(row))) return;
  const account = accountSignal();
  const known = seen.get(account) ?? new Map<string, string>();
  seen.set(account, known);
  for (const { id, busy } of tabs) if (busy) known.set(id, sessionId);
}

/** The chat whose run was seen at work on that page. */
export const chatAtWork = ({ id }: BrowserTab): string | undefined => seen.get(accountSignal())?.get(id);

/** The chat that asked for the user on that page: the one that was seen there, or that was used around that time. */
export function chatOfPage(page: BrowserTab): string | undefined {
  const apart = (row: SessionRow) => Math.abs(listTime(row) - (page.handoff?.at ?? 0));
  const [nearest] = [...getState().sessions].sort((a, b) => apart(a) - apart(b));
  return chatAtWork(page) ?? nearest?.id;
}
