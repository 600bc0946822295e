/*
 * Binds one chat's core to the functions that its screens call. Much of it only passes the core on
 * to a neighbouring file; the rest changes the state by a step or turns to the outbox directly.
 * The state is read from the core when an action is called, so the object can be built once and
 * kept as long as the chat.
 */
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import type { TurnedChanges } from '#/features/thread/changes/change-work';
import type { FirstMessage } from '#/state/chats/first-message';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { answer } from './answer';
import type { ChatCore } from './chat-core';
import { outdated, unsentIn } from './chat-state';
import { type Choice, choose } from './choices';
import { refreshChanges } from './file-changes';
import { branchFrom, continueWith, editMessage, resume } from './rewrite';
import { retry, send } from './send';
import { openSteer, saveSteer, steerNow } from './steer';
import { stop } from './stop';

/** All that people can do in a chat. */
export function chatActions(core: ChatCore) {
  const { outbox, setPrefill } = core.host;
  return {
    reload() {
      core.change((state) => ({ ...outdated(state), loading: true }));
      // The change alone starts nothing: `proceed` is what looks at the new `checkAt` and picks
      // the next step.
      core.proceed();
    },
    refreshChanges: (turned?: TurnedChanges) => refreshChanges(core, turned),
    choose: (choice: Choice) => choose(core, choice),
    aboutSet: (setId: string) => core.change((state) => ({ ...state, place: { ...state.place, setId } })),

    send: (text: string, files?: StoredFile[], metadata?: ChatMetadata) => send(core, text, files, metadata),
    /** The message with which a new chat begins by itself. */
    begin({ text, ...choice }: FirstMessage) {
      // Once the chat has its id on the server, a repeated call does nothing.
      if (core.state.sessionId) return;
      // What is left of the first message without its text is the choice. Neither call is awaited,
      // but `choose` starts before `send`.
      void choose(core, choice);
      void send(core, text);
    },
    stop: () => stop(core),
    retry: () => retry(core),
    resume: () => resume(core),
    answer: (turnId: string, approval: TurnApproval, choice: ApprovalChoice) =>
      answer(core, turnId, approval, choice),
    editMessage: (turnId: string, text: string, files?: StoredFile[]) =>
      editMessage(core, turnId, text, files),
    branchFrom: (turnId: string) => branchFrom(core, turnId),
    continueWith: (first: FirstMessage) => continueWith(core, first),

    retryQueued(messageId: string) {
      const message = core.state.waiting.find(({ id }) => id === messageId);
      // It is to go out under the approval mode that the chat has.
      if (message?.offeredMode) void choose(core, { approvalMode: undefined });
      void outbox.retryNow(messageId);
    },
    discardQueued: (messageId: string) => void outbox.discard(messageId),
    /** Puts the message back into the field that it came from. */
    editQueued(messageId: string) {
      const message = core.state.waiting.find((entry) => entry.id === messageId);
      // A message on its way can't be taken back: written again, it might reach the server twice.
      if (!message || message.state === 'sending') return;
      // The field gets the text before the outbox drops it, so it is never missing from both.
      setPrefill(unsentIn(core.state), { text: message.text, files: message.files ?? [] });
      void outbox.discard(messageId);
    },

    editSteer: (steerId: string | null) => openSteer(core, steerId),
    cancelEditSteer: () => openSteer(core, null),
    saveSteer: (steerId: string, text: string) => saveSteer(core, steerId, text),
    // What is written during a run waits in the same outbox, so its id is discarded like that of a
    // queued message.
    removeSteer: (steerId: string) => void outbox.discard(steerId),
    steerNow: (steerId: string) => steerNow(core, steerId),
  };
}
