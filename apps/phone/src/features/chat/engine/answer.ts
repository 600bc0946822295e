import { setApproval, tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalState, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals';
import { friendly } from '#/state/friendly';
import type { ChatCore } from './chat-core';
import { changedTurn } from './chat-state';

/** The user's answer to what a run asked. Somebody else, or a countdown, may have answered before. */
export async function answer(core: ChatCore, turnId: string, approval: TurnApproval, choice: ApprovalChoice) {
  const { client, delivery, recordApproval } = core.host;
  const show = ({ state, scope, timerAfter }: ApprovalState) =>
    core.change((now) =>
      changedTurn(now, turnId, (turn) => setApproval(turn, approval, state, scope, timerAfter)),
    );
  show({ state: 'sending' });
  try {
    const { runId, requestId, generation } = approval;
    const result = await client.answerApproval(runId, choice, requestId, generation);
    show(tappedOutcome(choice, result));
    if (result.ok && delivery.signedIn()) recordApproval(approval, choice, core.state.sessionId);
  } catch (error) {
    show({ state: 'pending' });
    core.change((now) => ({ ...now, error: friendly(error) }));
  }
}
