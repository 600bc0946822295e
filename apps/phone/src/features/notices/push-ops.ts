import { isDuplicateMessage, isNetworkError, transient } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { approvalsIn } from '@ruvo/client/chats/chat-events';
import { type TappedResult, tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import { newId } from '@ruvo/client/transcript/new-id';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { answerHelper, answerRun } from '#/features/approvals/answer-asked';
import { approvalResultText } from '#/features/approvals/approval-results';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { onceAnswered, type Tell } from '#/state/connection/sure';
import { deliveryFor } from '#/state/lifecycle/account-delivery';
import { postUnheard } from '#/state/outbox/client-delivery';
import { newEntry } from '#/state/outbox/outbox-rules';
import type { PushActionOps } from './push-action';

const LIMIT_MS = 15_000;
const limited = <T>(call: (signal: AbortSignal) => Promise<T>) => withTimeLimit(clock, LIMIT_MS, call);

/** There is no card in front on which to read it. */
const tell: Tell = (message) => toast(message, 'alert-circle');

/** Also when it ended otherwise. */
async function told(choice: ApprovalChoice, answer: Promise<TappedResult | null>) {
  const result = await answer;
  const ending = result && !result.ok && approvalResultText(tappedOutcome(choice, result));
  if (ending) toast(verbatim(ending), 'alert-circle');
  return result;
}

/** The buttons' way to the server, for as long as the account is signed in. */
export const pushOps = (account: AbortSignal): PushActionOps => ({
  async pendingApprovals(sessionId) {
    const ask = () => ostrel.sessionState(sessionId);
    const { pendingApprovals } = await ask().catch((error) => {
      if (isNetworkError(error)) tell('Waiting for signal · will send automatically');
      return onceAnswered(ask, account);
    });
    return approvalsIn(pendingApprovals);
  },
  deny: (sessionId, asked) => told('deny', answerRun(sessionId, asked, 'deny', tell)),
  async swarmApprovals(swarmRunId) {
    const { asks } = await limited(() => ostrel.swarm.asks());
    return approvalsIn(asks.filter(({ swarm_run_id }) => swarm_run_id === swarmRunId));
  },
  swarmApprove: (run, request, choice) => told(choice, answerHelper(run, request, choice, tell)),
  swarmAnswer: (run, question, text) => limited((signal) => ostrel.swarm.answer(run, question, text, signal)),
  async sendMessage(sessionId, text) {
    const message = newEntry({ id: newId('u'), sessionId, text });
    const deliver = postUnheard(deliveryFor(account).post, account);
    const send = () =>
      new Promise<void>((resolve, reject) => {
        deliver(sessionId, message, resolve).then(() => resolve(), reject);
      });
    // The server knows the message again, so a second attempt after a lost answer does no harm.
    const again = (error: unknown) => (transient(error) ? send() : Promise.reject(error));
    await send()
      .catch(again)
      .catch((error) => {
        if (!isDuplicateMessage(error)) throw error;
      });
  },
});
