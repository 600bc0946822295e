// The messages that wait to be sent. They outlive the app, and several instances of it may share them: whoever sends
// one takes it first, under the lock that all changes go through.

import type { Clock } from '@ruvo/client/clock';
import { b64url } from '@ruvo/client/sign-in/base64url';
import type { SteerItem, Steering } from '@ruvo/client/transcript/steering';
import { useCallback } from 'react';
import { clock } from '#/platform/clock';
import * as marks from '#/platform/marks';
import { randomBytes } from '#/platform/random';
import type { Documents } from '#/state/storage/stored-documents';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';
import type { Opening, OutboxEntry, Outcome, Queue, Replaced, Unsure } from './outbox-rules';
import * as rules from './outbox-rules';
import { changeSteers, give, removeRead, withoutRun } from './outbox-steers';

interface OutboxHost {
  documents: Pick<Documents, 'document'>;
  marks: Pick<typeof marks, 'hold' | 'heldMarks'>;
  /** This instance of the app. */
  sender: string;
  clock: Clock;
}

const senderMark = (sender?: string) => `sender.${sender}`;
const chatMark = (chat: string) => `chat.${chat}`;

export type Outbox = ReturnType<typeof createOutbox>;

export function createOutbox({ documents, marks, sender, clock }: OutboxHost) {
  marks.hold(senderMark(sender));

  const queue = documents.document<Queue>('ostrel.outbox.v1', {
    parse: rules.parseQueue,
    async mend(stored) {
      const takenElsewhere = stored.some((entry) => entry.state === 'sending' && entry.sender !== sender);
      const held = takenElsewhere ? await marks.heldMarks() : null;
      const isAlive = (other?: string) => other === sender || held?.has(senderMark(other)) === true;
      return rules.recover(stored, clock.now(), isAlive);
    },
  });
  const change = async (update: (queue: Queue) => Queue) => void (await queue.change(update));
  const take = async (id: string, update: (queue: Queue) => Queue): Promise<OutboxEntry | null> => {
    const { before, after } = await queue.change(update);
    return (before !== after && after.find((entry) => entry.id === id)) || null;
  };

  return {
    view: queue.view,
    all: () => queue.view.getState(),
    /** Reads the queue anew, and mends it. Gives it as it was stored then, whatever has changed since. */
    refresh: async () => (await queue.change((all) => all)).after,
    /** Settles once the message is stored, or needn't be any more. */
    enqueue(entry: OutboxEntry): Promise<void> {
      void change((all) => rules.enqueue(all, entry));
      return queue.saved();
    },
    /** The same for a message that nobody may send before this instance frees it, or ends. */
    reserve: (entry: OutboxEntry) =>
      change((all) => rules.enqueue(all, { ...entry, state: 'sending', sender })),
    free: (id: string) => change((all) => rules.free(all, id, clock.now())),
    replace: (id: string, replaces?: Replaced) => change((all) => rules.replace(all, id, replaces)),
    /**
     * Takes a due message for sending; null when it isn't due or somebody else has it. `place`: where the server will
     * have it.
     */
    claim(id: string, place?: Unsure): Promise<OutboxEntry | null> {
      const now = clock.now();
      return take(id, (all) => rules.claim(all, id, { now, sender, place }));
    },
    /** The same, for handing it to a run. */
    give: (id: string, run: Pick<Steering, 'runId' | 'runAt'>) =>
      take(id, (all) => give(all, id, run, sender)),
    /** Applies a rule to what was written during the runs of a chat, or only to what one of them was given. */
    steer: (chat: string, rule: (steers: SteerItem[]) => SteerItem[], runId?: string) =>
      change((all) => changeSteers(all, chat, rule, { runId, sender })),
    /** What its writer has made of such a message so far, if it is open for editing. */
    keepEdit: ({ id, sessionId }: SteerItem, edit: string) =>
      change((all) =>
        changeSteers(all, sessionId, (list) =>
          list.map((steer) => (steer.id === id && steer.edit !== undefined ? { ...steer, edit } : steer)),
        ),
      ),
    release: (id: string, outcome: Outcome) => change((all) => rules.release(all, id, outcome)),
    /** It was delivered. `wasRead`: by the run that it was given to. */
    async complete(id: string, wasRead = false) {
      // Whoever shows the chat would otherwise take it for read by the run that may have had it.
      const isPosted =
        !wasRead && queue.view.getState().some((entry) => entry.id === id && entry.steer?.unsure);
      if (isPosted) await change((all) => withoutRun(all, id));
      await change((all) => (wasRead ? removeRead(all, id) : rules.remove(all, id)));
    },
    /** Its writer gave it up. */
    discard: (id: string) => change((all) => rules.remove(all, id)),
    bindChat: (chat: string, sessionId: string) => change((all) => rules.bindChat(all, chat, sessionId)),
    unbindChat: (sessionId: string, why?: string) => change((all) => rules.unbindChat(all, sessionId, why)),
    removeChat: (sessionId: string) => change((all) => rules.removeChat(all, sessionId)),
    choose: (chat: string, opening: Opening | null) => change((all) => rules.choose(all, chat, opening)),
    markOpened: (sessionId: string, opening: Opening) =>
      change((all) => rules.markOpened(all, sessionId, opening)),
    retryNow: (id: string, now = clock.now()) => change((all) => rules.retryNow(all, id, now)),
    wake: (now = clock.now()) => change((all) => rules.wake(all, now)),

    /** Whoever shows a chat delivers its messages. Counts each screen; returns what ends it. */
    registerChat: (chat: string): (() => void) => marks.hold(chatMark(chat)),
    /** Tells which chats are open on a screen of any instance. */
    async openChats(): Promise<(chat: string) => boolean> {
      const held = await marks.heldMarks();
      return (chat) => held.has(chatMark(chat));
    },
  };
}

export const outbox = createOutbox({
  documents: trustDocuments,
  marks,
  sender: b64url(randomBytes(9)),
  clock,
});

/** A chat's waiting messages, oldest first. */
export function useOutbox(chat: string): OutboxEntry[] {
  return useSelected(
    outbox.view,
    useCallback((queue: Queue) => rules.forSession(queue, chat), [chat]),
  );
}

export const useOutboxCount = () => useSelected(outbox.view, countOf);
const countOf = (queue: Queue) => queue.length;

/** Without those that wait for their writer. */
export const useOnTheirWayCount = () => useSelected(outbox.view, countOnTheirWay);
const countOnTheirWay = (queue: Queue) => rules.onTheirWay(queue).length;
