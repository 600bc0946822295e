import type { ApprovalModeState } from '@ruvo/client/chats/chat-runs';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { modeName } from '#/features/approvals/mode-words';
import { tr, trf } from '#/i18n/lookup';

/** The state with what was chosen since: a mode, or null for the account's default. */
export const withMode = (state: ApprovalModeState, choice?: ReviewMode | null): ApprovalModeState =>
  choice === undefined ? state : { ...state, sessionMode: choice, effective: choice ?? state.mode };

export function chipLabel({ effective, sessionMode }: ApprovalModeState): string {
  const mode = tr(modeName(effective));
  return sessionMode ? trf('{mode} · this chat', { mode }) : mode;
}
