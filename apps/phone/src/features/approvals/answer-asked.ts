// Answers what a run or a helper asks, on a card or a notification. Gives null when nothing came of it, and the question's cards
// tell why.

import { isNetworkError, isRefusal, transient } from '@ruvo/client/calls/errors';
import { approvalsIn, type ChatApproval } from '@ruvo/client/chats/chat-events';
import { notedResult, questionKey, type TappedResult } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { recordApproval } from '#/state/account/approval-log';
import { endingOfAsk } from '#/state/chats/open-asks';
import { failureText } from '#/state/connection/friendly';
import { createPause } from '#/state/connection/load-again';
import { ostrel } from '#/state/connection/ostrel';
import { sure, type Tell, UNSURE } from '#/state/connection/sure';
import { giveAnswer } from './answers';

/** Names a question for all of its cards: a helper's stands in its chat, and with its team. */
export const askedId = (asked: ChatApproval) => (asked.helper && asked.requestId) || questionKey(asked);

export async function answerRun(
  sessionId: string,
  asked: ChatApproval,
  choice: ApprovalChoice,
  tell?: Tell,
): Promise<TappedResult | null> {
  const { runId, requestId, generation } = asked;
  async function send(): Promise<TappedResult> {
    const result = await ostrel.answerApproval(runId, choice, requestId, generation);
    const isVague = !result.ok && !result.answered && asked.helper;
    return isVague ? endingOf(sessionId, asked, choice) : result;
  }
  async function look() {
    const { pendingApprovals } = await ostrel.sessionState(sessionId);
    const isOpen = approvalsIn(pendingApprovals).some((open) => questionKey(open) === questionKey(asked));
    return isOpen ? undefined : endingOf(sessionId, asked, choice);
  }
  const result = await give(askedId(asked), choice, { send, look, isNamed: Boolean(requestId), tell });
  if (result?.ok) recordApproval(asked, choice, sessionId);
  return result;
}

export function answerHelper(
  teamId: string,
  requestId: string,
  choice: ApprovalChoice,
  tell?: Tell,
): Promise<TappedResult | null> {
  async function send(): Promise<TappedResult> {
    try {
      await ostrel.swarm.approve(teamId, requestId, choice);
      return { ok: true };
    } catch (error) {
      if (isRefusal(error, 409)) return endingOfHelper(requestId, choice);
      throw error;
    }
  }
  async function look() {
    const { approvals } = await ostrel.swarm.run(teamId);
    // An old list, or none, proves nothing.
    const isOpen =
      !Array.isArray(approvals) ||
      approvals.map(recordOf).some(({ request_id, stale }) => request_id === requestId || stale === true);
    return isOpen && !endingOfAsk(requestId) ? undefined : endingOfHelper(requestId, choice);
  }
  return give(requestId, choice, { send, look, isNamed: true, tell });
}

interface Way {
  send(): Promise<TappedResult>;
  /** What has come of the question; undefined while it waits. */
  look(): Promise<TappedResult | undefined>;
  /** The answer goes to this question only. */
  isNamed: boolean;
  tell?: Tell;
}

async function give(id: string, choice: ApprovalChoice, { send, look, isNamed, tell: tellOnce }: Way) {
  let result = null as TappedResult | null;
  async function work(note: Tell) {
    const tellAll: Tell = (message) => {
      note(message);
      tellOnce?.(message);
      tellOnce = undefined;
    };
    // Without a name, the run may ask something else by now.
    result = isNamed ? null : ((await look()) ?? null);
    const again = choice === 'deny' && isNamed;
    const pause = createPause(accountSignal());
    while (!result) {
      try {
        result = await sure(send, look, { again, tell: tellAll });
      } catch (error) {
        // A no must arrive: its user may have left, and a countdown would make a yes of it.
        if (!again || !transient(error)) throw error;
        tellAll(isNetworkError(error) ? 'Waiting for signal · will send automatically' : UNSURE);
        await pause(error);
      }
    }
  }
  await giveAnswer(id, choice !== 'deny', work, (error) =>
    failureText(error, "Couldn't send your answer. Try again."),
  );
  return result;
}

async function endingOf(
  sessionId: string,
  { runId, requestId, helper }: ChatApproval,
  choice: ApprovalChoice,
): Promise<TappedResult> {
  if (!requestId) return { ok: null };
  const told = helper ? await endingOfHelper(requestId, choice) : { ok: null };
  if (told.ok !== null) return told;
  const records = await ostrel.sessionApprovals(sessionId);
  const record = records.find(({ approval }) => approval.runId === runId && approval.requestId === requestId);
  if (record?.answer) return notedResult(choice, record.answer);
  // What was answered to a helper has expired for its chat.
  return { ok: record?.expired && !helper ? false : null };
}

/** An event may come a little after what it tells of. */
const NEWS_MS = 1000;

/** Only an event tells how a helper's question ended. */
async function endingOfHelper(requestId: string, choice: ApprovalChoice): Promise<TappedResult> {
  if (!endingOfAsk(requestId)) await new Promise<void>((resolve) => void clock.after(NEWS_MS, resolve));
  const { outcome, choice: given, via } = endingOfAsk(requestId) ?? {};
  const answered = (given: string) => notedResult(choice, { choice: given, via: isText(via) ? via : null });
  if (outcome === 'denied') return answered('deny');
  if (outcome === 'allowed') return answered(isText(given) ? given : choice === 'deny' ? 'once' : choice);
  return { ok: outcome === 'expired' ? false : null };
}
