/*
 * Ties the outbox to one signed-in account: it gathers the server calls, the clock, the online
 * state and the chat list that delivery works with. Everything hangs on the account's abort
 * signal, which is checked when a call starts, so work that outlives a sign-out ends in an abort
 * error or does nothing. A message the server refuses for good returns to the user as an edit or a
 * prefill.
 */
import { abortError } from '@ruvo/client/calls/abort-error';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { clock } from '#/platform/clock';
import { getState } from '#/state/account/account-store';
import { checkChat, findSession, upsertSession } from '#/state/chats/chat-list';
import { isOnline, markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { thinkingOnce } from '#/state/outbox/chat-metadata';
import { type ChatCalls, chatCalls } from '#/state/outbox/client-delivery';
import { returnEdit } from '#/state/outbox/drafts';
import { type Outbox, outbox } from '#/state/outbox/outbox';
import type { Delivery } from '#/state/outbox/outbox-delivery';
import type { Outcome, Replaced } from '#/state/outbox/outbox-rules';
import { setPrefill } from '#/state/outbox/prefill';
import { takeBack } from '#/state/outbox/take-back';
import { refreshSessions } from './account-loads';
import { wakeInstance } from './wake-instance';

export type AccountDelivery = Omit<Delivery, 'chat'> & ChatCalls & { outbox: Outbox };

/**
 * Keyed weakly by the signal, so a delivery can be freed together with its account, and a new
 * sign-in with a new signal gets its own.
 */
const deliveries = new WeakMap<AbortSignal, AccountDelivery>();

/** Delivers the messages of that account for as long as it is signed in. There is one for each. */
export function deliveryFor(account: AbortSignal): AccountDelivery {
  const delivery = deliveries.get(account) ?? createDelivery(account);
  deliveries.set(account, delivery);
  return delivery;
}

function createDelivery(account: AbortSignal): AccountDelivery {
  /** A message of one account must never reach the next. */
  const whileSignedIn =
    <Args extends unknown[], T>(call: (...args: Args) => Promise<T>) =>
    async (...args: Args): Promise<T> => {
      // Looked at on each call, just before it goes out. A request that is already under way is
      // not stopped here.
      if (account.aborted) throw abortError('The account of this message has signed out.');
      return call(...args);
    };
  const calls = chatCalls({
    client: {
      approvalState: whileSignedIn(ostrel.approvalState.bind(ostrel)),
      chat: whileSignedIn(ostrel.chat.bind(ostrel)),
      createSession: whileSignedIn(ostrel.createSession.bind(ostrel)),
      instanceSessions: whileSignedIn(ostrel.instanceSessions.bind(ostrel)),
      messages: whileSignedIn(ostrel.messages.bind(ostrel)),
      serverTime: ostrel.serverTime,
      sessionState: whileSignedIn(ostrel.sessionState.bind(ostrel)),
      setSessionApprovalMode: whileSignedIn(ostrel.setSessionApprovalMode.bind(ostrel)),
      setSessionModel: whileSignedIn(ostrel.setSessionModel.bind(ostrel)),
      setSessionOrigin: whileSignedIn(ostrel.setSessionOrigin.bind(ostrel)),
    },
    clock,
    outbox,
    // An answer may arrive after the sign-out, and its row must not enter the next account's list.
    upsertSession: (row) => !account.aborted && upsertSession(row),
    thinking: thinkingOnce,
  });
  return {
    now: () => clock.now(),
    random: Math.random,
    online: isOnline,
    signedIn: () => !account.aborted,
    outbox: {
      ...outbox,
      /** A message that its account's end cut short goes out by itself if its user signs in again. */
      release(id: string, outcome: Outcome) {
        // While signed in this is false, and spreading false adds nothing. After the abort it
        // comes last and so overrides the outcome's own error: the message counts as held up by
        // the network, not as refused.
        const cutShort = account.aborted && { network: true, error: undefined };
        return outbox.release(id, { ...outcome, ...cutShort });
      },
    },
    row: (sessionId) => findSession(getState().sessions, sessionId),
    ...calls,
    takeBack: whileSignedIn((sessionId: string, replaced: Replaced) => takeBack(ostrel, sessionId, replaced)),
    giveBack({ id, sessionId, text, files = [], replaces, createdAt }, reason) {
      // With this code the old message can no longer be replaced, so the text becomes a new one.
      // After other refusals, such as 'run_active', the edit can be tried again.
      const isFinal = reason instanceof OstrelApiError && reason.code === 'not_rewindable';
      if (sessionId && replaces?.id && !isFinal)
        returnEdit(sessionId, replaces.id, { text, files }, createdAt);
      else setPrefill(sessionId, { text, files });
      // Comes after the text was handed back, so that the words are not dropped from the outbox
      // first.
      void outbox.discard(id);
    },
    checkChat: (sessionId) => !account.aborted && checkChat(sessionId),
    wakeInstance: () => !account.aborted && wakeInstance(),
    markOffline,
    markOnline,
    // Not awaited: the message has been sent, whatever becomes of the reload.
    onSent: () => void refreshSessions(),
  };
}
