/*
 * Gives the buttons and the reply field of a notification their way to the server. pushOps closes
 * over one answered notification and the signal of its account. Approvals are first narrowed to
 * those the notification can have been about, and answers to them go through told, which turns a
 * bad ending into a toast. A reply takes another path: it is put in the outbox, and sending is
 * left to the flusher.
 */
import { isNetworkError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { approvalsIn } from '@ruvo/client/chats/chat-events';
import { withHold } from '@ruvo/client/helper-teams/asks';
import { type TappedResult, tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { answerHelper, answerRun, WAITS_FOR_SIGNAL } from '#/features/approvals/answer-asked';
import { approvalResultText } from '#/features/approvals/approval-results';
import { clock } from '#/platform/clock';
import type { NoticeAnswer } from '#/platform/notice';
import { isOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { onceAnswered, type Tell } from '#/state/connection/sure';
import { flushNow } from '#/state/lifecycle/outbox-flusher';
import { outbox } from '#/state/outbox/outbox';
import { forSession, newEntry } from '#/state/outbox/outbox-rules';
import type { PushActionOps } from './push-action';

const LIMIT_MS = 15_000;
/**
 * Hands the call an AbortSignal along with the limit. The list of asks makes no use of it, while
 * swarmAnswer passes it on to the request.
 */
const limited = <T>(call: (signal: AbortSignal) => Promise<T>) => withTimeLimit(clock, LIMIT_MS, call);

/** There is no card in front on which to read it. */
const tell: Tell = (message) => toast(message, 'alert-circle');

/** Also when it ended otherwise. */
async function told(choice: ApprovalChoice, answer: Promise<TappedResult | null>) {
  // A result of null passes through without a toast, as does one that is ok. A rejection isn't
  // caught here and reaches whoever called.
  const result = await answer;
  const ending = result && !result.ok && approvalResultText(tappedOutcome(choice, result));
  if (ending) toast(verbatim(ending), 'alert-circle');
  return result;
}

/** The buttons' way to the server, for as long as the account is signed in. */
export const pushOps = ({ key, at, notice }: NoticeAnswer, account: AbortSignal): PushActionOps => ({
  async pendingApprovals(sessionId) {
    // A function and not a promise, because the same question is asked again after a failure. Any
    // failure leads to that, but the toast comes for network errors alone.
    const ask = () => ostrel.sessionState(sessionId);
    const { pendingApprovals } = await ask().catch((error) => {
      if (isNetworkError(error)) tell(WAITS_FOR_SIGNAL);
      return onceAnswered(ask, account);
    });
    // By now the run may ask for something that the notification didn't tell of.
    const records = await ostrel.sessionApprovals(sessionId);
    // The last record with the same run and request decides. With a notification at 1000, a
    // request recorded at 1000 stays, one recorded at 1001 is left out, and so is one without a
    // record.
    return approvalsIn(pendingApprovals).filter(({ runId, requestId }) => {
      const record = records.findLast(
        ({ approval }) => approval.runId === runId && approval.requestId === requestId,
      );
      return record !== undefined && record.at <= at;
    });
  },
  deny: (sessionId, asked) => told('deny', answerRun(sessionId, asked, 'deny', tell)),
  async swarmApprovals(swarmRunId) {
    // The asks of other swarms come along too, so they are narrowed to this run before they are
    // read as approvals.
    const { asks } = await limited(() => ostrel.swarm.asks());
    return approvalsIn(asks.filter(({ swarm_run_id }) => swarm_run_id === swarmRunId).map(withHold));
  },
  swarmApprove(run, requestId, choice) {
    const asked = { requestId, command: '', description: notice.body || notice.title };
    return told(choice, answerHelper(run, asked, choice, tell));
  },
  swarmAnswer: (run, question, text) => limited((signal) => ostrel.swarm.answer(run, question, text, signal)),
  async sendMessage(sessionId, text) {
    // Android may hand the same reply over again, also after it has arrived.
    const id = `notice-${key.replace(/\W+/g, '-')}`;
    const waiting = forSession(await outbox.refresh(), sessionId);
    const isBlocked = waiting.some(({ state }) => state === 'failed');
    // Checked after the outbox was read, so that an account that ended meanwhile is noticed. A
    // failed message in the same chat turns new replies away, but not one that is already waiting
    // under this id.
    if (account.aborted || (isBlocked && !waiting.some((message) => message.id === id))) return false;
    await outbox.enqueue(newEntry({ id, sessionId, text }));
    if (!isOnline()) tell('Waiting for signal · will send automatically');
    void flushNow();
    // True means that the reply is in the outbox, not that it has arrived; the flush isn't
    // awaited.
    return true;
  },
});
