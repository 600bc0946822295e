// What a button of a notification does. Whatever can't be done from there opens the app where it can.

import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import type { TappedResult } from '@ruvo/client/transcript/approval-answers';
import { isText, printed, recordOf } from '@ruvo/protocol/values/json-record';
import {
  approvableFromNotice,
  categoryForPush,
  isPaymentNotice,
  PUSH_ACTIONS,
  questionNumber,
} from './notice-buttons';
import { routeForNotice, sessionNotice } from './notice-data';

type Choice = 'once' | 'deny';

/** How buttons reach the server. */
export interface PushActionOps {
  /** Without what was asked since the notification was sent. */
  pendingApprovals(sessionId: string): Promise<ChatApproval[]>;
  deny(sessionId: string, asked: ChatApproval): Promise<TappedResult | null>;
  /** What helpers ask for in that run. */
  swarmApprovals(swarmRunId: string): Promise<ChatApproval[]>;
  swarmApprove(swarmRunId: string, requestId: string, choice: Choice): Promise<TappedResult | null>;
  swarmAnswer(swarmRunId: string, question: number, text: string): Promise<unknown>;
  /** False when it can't go out before its writer has looked after another message. */
  sendMessage(sessionId: string, text: string): Promise<boolean>;
}

export interface PushActionResult {
  /** The button has done its job. */
  answered: boolean;
  /** A route to open instead. */
  open: string | null;
  /** Nobody heard of it. */
  unsent?: boolean;
}

/** Longer answers are for the chat. */
const REPLY_MAX = 4000;

export async function handlePushAction(
  button: string,
  data: unknown,
  text: string | undefined,
  ops: PushActionOps,
): Promise<PushActionResult> {
  const open = chatOf(data);
  if (isPaymentNotice(data)) return { answered: false, open: open ?? '/payments/history' };
  try {
    const answered = await answer(button, data, text?.trim() ?? '', ops);
    return { answered, open: answered ? null : open };
  } catch {
    return { answered: false, open, unsent: true };
  }
}

function chatOf(data: unknown): string | null {
  const { sessionId } = recordOf(data);
  const notice = sessionNotice(data) ?? (isText(sessionId) ? { sessionId } : null);
  return notice && routeForNotice(notice);
}

async function answer(button: string, data: unknown, text: string, ops: PushActionOps): Promise<boolean> {
  const category = categoryForPush(data);
  if (category === 'question' && button === PUSH_ACTIONS.reply) return reply(data, text, ops);
  if (category !== 'approval') return false;
  if (button === PUSH_ACTIONS.approve) return settle(data, 'once', ops);
  return button === PUSH_ACTIONS.deny && settle(data, 'deny', ops);
}

async function settle(data: unknown, choice: Choice, ops: PushActionOps): Promise<boolean> {
  const { kind, sessionId, runId, swarmRunId, requestId } = recordOf(data);
  if (kind === 'helper_input') {
    const [run, request] = [printed(swarmRunId), printed(requestId)];
    if (choice === 'once') {
      const asked = (await ops.swarmApprovals(run)).find((one) => one.requestId === request);
      if (!asked || !approvableFromNotice(asked)) return false;
    }
    return isGiven(await ops.swarmApprove(run, request, choice));
  }

  // It doesn't name its question: the run may ask for something else by now.
  if (choice === 'once') return false;
  const chat = printed(sessionId);
  const [asked, ...others] = (await ops.pendingApprovals(chat)).filter((one) => one.runId === runId);
  // With several, nobody knows which one was meant.
  return asked !== undefined && others.length === 0 && isGiven(await ops.deny(chat, asked));
}

/** What was answered otherwise, its chat tells. */
function isGiven(result: TappedResult | null): boolean {
  if (!result) throw new Error('Nobody heard of it.');
  return result.ok === true;
}

async function reply(data: unknown, text: string, ops: PushActionOps): Promise<boolean> {
  const { kind, sessionId, swarmRunId, requestId } = recordOf(data);
  if (!text || text.length > REPLY_MAX) return false;
  const question = questionNumber(requestId);
  if (kind !== 'helper_input') return ops.sendMessage(printed(sessionId), text);
  if (question !== null) await ops.swarmAnswer(printed(swarmRunId), question, text);
  return true;
}
