import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { deliveryFor } from '#/state/account-delivery';
import { getState, subscribe } from '#/state/account-store';
import { recordApproval } from '#/state/approval-log';
import { beginBusy } from '#/state/busy';
import { isDeleted, upsertSession } from '#/state/chat-list';
import { steersOf } from '#/state/kept-steers';
import { CHAT_CACHE_PREFIX, cacheStore } from '#/state/local-stores';
import { subscribeOnline } from '#/state/online';
import { ostrel } from '#/state/ostrel';
import { outbox } from '#/state/outbox';
import { setPrefill } from '#/state/prefill';
import type { ChatHost } from './chat-host';

/** The app itself, for the chats of that account. */
export const hostFor = (account: AbortSignal): ChatHost => ({
  client: ostrel,
  delivery: deliveryFor(account),
  outbox,
  steersOf,
  cache: {
    get: (sessionId) => cacheStore.get(CHAT_CACHE_PREFIX + sessionId),
    async set(sessionId, turns) {
      if (!isDeleted(sessionId)) await cacheStore.set(CHAT_CACHE_PREFIX + sessionId, turns);
    },
  },
  account: { getState, subscribe },
  onOnlineChange: subscribeOnline,
  upsertSession,
  recordApproval,
  setPrefill,
  beginBusy,
  inForeground,
  clock,
  frame(run) {
    const request = requestAnimationFrame(run);
    return () => cancelAnimationFrame(request);
  },
});
