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

/** A no isn't kept when the app ends. */
export const WAITS_FOR_SIGNAL = 'Waiting for signal · keep Ruvo open';

/** Names a question for all of its cards: a helper's stands in its chat, and with its team. */
export const askedId = (asked: ChatApproval) => (asked.helper && asked.requestId) || questionKey(asked);

export async function answerRun(
  sessionId: string,
  asked: ChatApproval,
  choice: ApprovalChoice,
  tell?: Tell,
): Promise<TappedResult | null> {
  const { runId, requestId, generation, helper } = asked;
  async function send(): Promise<TappedResult> {
    const result = await ostrel.answerApproval(runId, choice, requestId, generation);
    if (result.ok || result.answered || !helper) return result;
    // The run may be over while its helper still waits: a no must reach it.
    if (requestId && choice === 'deny') return tellHelper(helper.runId, requestId, choice);
    return endingOf(sessionId, asked, choice);
  }
  async function look() {
    const { pendingApprovals } = await ostrel.sessionState(sessionId);
    const isOpen = approvalsIn(pendingApprovals).some((open) => questionKey(open) === questionKey(asked));
    const waits = isOpen || (helper && requestId && (await helperWaits(helper.runId, requestId)));
    return waits ? undefined : endingOf(sessionId, asked, choice);
  }
  const result = await give(askedId(asked), choice, { send, look, isNamed: Boolean(requestId), tell });
  if (result?.ok) recordApproval(asked, choice, sessionId);
  return result;
}

export async function answerHelper(
  teamId: string,
  asked: Pick<ChatApproval, 'command' | 'description'> & { requestId: string },
  choice: ApprovalChoice,
  tell?: Tell,
): Promise<TappedResult | null> {
  const { requestId } = asked;
  const send = () => tellHelper(teamId, requestId, choice);
  const look = async () =>
    (await helperWaits(teamId, requestId)) === false ? endingOfHelper(requestId, choice) : undefined;
  const result = await give(requestId, choice, { send, look, isNamed: true, tell });
  if (result?.ok) recordApproval({ runId: teamId, ...asked }, choice, null);
  return result;
}

async function tellHelper(teamId: string, requestId: string, choice: ApprovalChoice): Promise<TappedResult> {
  try {
    await ostrel.swarm.approve(teamId, requestId, choice);
    return { ok: true };
  } catch (error) {
    if (isRefusal(error, 409)) return endingOfHelper(requestId, choice);
    throw error;
  }
}

/** Undefined when its team can't tell: an old list, or none, proves nothing. */
async function helperWaits(teamId: string, requestId: string): Promise<boolean | undefined> {
  const { approvals } = await ostrel.swarm.run(teamId).catch((error) => {
    if (isRefusal(error, 404)) return { approvals: [] };
    throw error;
  });
  if (endingOfAsk(requestId)) return false;
  const asks = Array.isArray(approvals) ? approvals.map(recordOf) : [{ stale: true }];
  if (asks.some(({ request_id }) => request_id === requestId)) return true;
  return asks.some(({ stale }) => stale === true) ? undefined : false;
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
        tellAll(isNetworkError(error) ? WAITS_FOR_SIGNAL : UNSURE);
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
