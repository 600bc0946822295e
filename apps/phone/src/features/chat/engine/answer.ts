import { questionKey, setApproval, tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalState, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import type { ChatCore } from './chat-core';
import { changedTurn } from './chat-state';
import { shown } from './reply-steps';

/** The user's answer to what a run asked. Somebody else, or a countdown, may have answered before. */
export async function answer(core: ChatCore, turnId: string, approval: TurnApproval, choice: ApprovalChoice) {
  const question = questionKey(approval);

  function isNow(state: ApprovalState['state']): boolean {
    const turn = shown(core.state).turns.find(({ id }) => id === turnId);
    return turn?.approvals?.find((other) => questionKey(other) === question)?.state === state;
  }

  /** False when it has been settled meanwhile, or the run asks something else in its place. */
  function move(from: ApprovalState['state'], { state, scope, timerAfter }: ApprovalState): boolean {
    if (!isNow(from)) return false;
    core.change((now) =>
      changedTurn(now, turnId, (before) => setApproval(before, approval, state, scope, timerAfter)),
    );
    return true;
  }

  if (!move('pending', { state: 'sending' })) return;
  const result = await core.host.answerRun(core.state.sessionId ?? '', approval, choice);
  const outcome: ApprovalState = result ? tappedOutcome(choice, result) : { state: 'pending' };
  // The run may have ended before its word came, which the server did take.
  if (!move('sending', outcome) && result?.ok) move('expired', outcome);
}
