/*
 * Builds the host through which a chat engine reaches the app: network client, outbox, cache,
 * account store, drafts, clock and foreground. Delivery and outbox are those of the account whose
 * signal is passed in; the rest are the app's shared modules, handed over as they are or thinly
 * wrapped.
 */
import { answerRun } from '#/features/approvals/answer-asked';
import { swarmClose, swarmOpen, swarmRefresh, swarmTap } from '#/features/helper-teams/state/swarm-store';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { getState, subscribe } from '#/state/account/account-store';
import { beginBusy } from '#/state/busy';
import { isDeleted, upsertSession } from '#/state/chats/chat-list';
import { subscribeOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { deliveryFor } from '#/state/lifecycle/account-delivery';
import { adoptDraft, draftText, endEmptyEdits } from '#/state/outbox/drafts';
import { setPrefill } from '#/state/outbox/prefill';
import { CHAT_CACHE_PREFIX, cacheStore } from '#/state/storage/local-stores';
import type { ChatHost } from './chat-host';
import { turnsThatFit } from './kept-turns';

/**
 * A draft of nothing but white space counts as empty.
 */
export const hasText = (draft: string) => draftText(draft).trim() !== '';

/** The app itself, for the chats of that account. */
export const hostFor = (account: AbortSignal): ChatHost => ({
  client: ostrel,
  delivery: deliveryFor(account),
  outbox: deliveryFor(account).outbox,
  cache: {
    get: (sessionId) => cacheStore.get(CHAT_CACHE_PREFIX + sessionId),
    async set(sessionId, turns) {
      // A chat may be deleted while its engine still has turns to save. Writing them would bring
      // its cache entry back.
      if (isDeleted(sessionId)) return;
      // The callback gets a limit from the store and picks the turns that fit it.
      await cacheStore.set(CHAT_CACHE_PREFIX + sessionId, turns, (max) => turnsThatFit(turns, max));
    },
  },
  teams: { open: swarmOpen, tap: swarmTap, refresh: swarmRefresh, close: swarmClose },
  account: { getState, subscribe },
  onOnlineChange: subscribeOnline,
  upsertSession,
  answerRun: (...asked) => answerRun(...asked),
  setPrefill,
  adoptDraft,
  hasText,
  // Other tabs see a moment later that the chat isn't open here any more.
  onLeft: () => void clock.after(0, endEmptyEdits),
  beginBusy,
  inForeground,
  clock,
  // Returns a function that calls the frame off, so the engine needn't know about request numbers.
  frame(run) {
    const request = requestAnimationFrame(run);
    return () => cancelAnimationFrame(request);
  },
});
