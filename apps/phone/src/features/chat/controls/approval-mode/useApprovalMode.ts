/*
 * Gives a chat's approval mode, with the choice made since laid over the loaded answer, and the
 * function that changes it.
 */
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { type ChoosingChat, useChatChoice } from '#/features/chat/controls/useChatChoice';
import { ostrel } from '#/state/connection/ostrel';
import { withMode } from './approval-state';

/** How much the assistant asks in a chat. Null while the server can't tell. */
export function useApprovalMode(chat: ChoosingChat) {
  const { answer, choice, busy, choose } = useChatChoice({
    chat,
    field: 'approvalMode',
    load: (sessionId) => ostrel.approvalState(sessionId),
    // News is a new account mode, or another approvalModeChanged that names this chat or no chat
    // at all. One that names a different chat doesn't count.
    isNews({ settings, approvalModeChanged }, before) {
      const isOurs = !approvalModeChanged?.sessionId || approvalModeChanged.sessionId === chat.sessionId;
      return (
        settings?.reviewMode !== before.settings?.reviewMode ||
        (isOurs && approvalModeChanged !== before.approvalModeChanged)
      );
    },
  });
  const state = answer && withMode(answer, choice);
  // Passes along the mode that was in effect when somebody chose.
  const setMode = (mode: ReviewMode | null) => choose(mode, { seenMode: state?.effective });
  return { state, busy, setMode };
}
