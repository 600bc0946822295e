import { questionKey, setApproval, tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalState, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { tr } from '#/i18n/lookup';
import { friendly } from '#/state/connection/friendly';
import type { ChatCore } from './chat-core';
import { changedTurn } from './chat-state';
import { shown } from './reply-steps';

/** What went wrong follows it. */
const NOT_HEARD = 'Your answer to the approval didn’t get through.';

/** The user's answer to what a run asked. Somebody else, or a countdown, may have answered before. */
export async function answer(core: ChatCore, turnId: string, approval: TurnApproval, choice: ApprovalChoice) {
  const { client, delivery, recordApproval } = core.host;
  const { runId, requestId, generation } = approval;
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
  try {
    // One that was given up must not arrive after the next one.
    const result = await core.inTime((limit) =>
      client.answerApproval(runId, choice, requestId, generation, undefined, limit),
    );
    const outcome = tappedOutcome(choice, result);
    // The run may have ended before its word came, which the server did take.
    if (!move('sending', outcome) && result.ok) move('expired', outcome);
    if (result.ok && delivery.signedIn()) recordApproval(approval, choice, core.state.sessionId);
  } catch (error) {
    if (!move('sending', { state: 'pending' })) return;
    const reason = `${tr(NOT_HEARD)} ${tr(friendly(error))}`;
    core.change((now) => ({ ...now, error: reason }));
    // Only its way back may have been cut off. And the next answer has a fate of its own.
    const unwatch = core.view.subscribe(() => {
      if (isNow('pending')) return;
      unwatch();
      core.change((now) => (now.error === reason ? { ...now, error: null } : now));
    });
  }
}
