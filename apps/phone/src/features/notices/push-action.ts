// What a button of a notification does. Whatever can't be done from there opens the app where it can.

import type { ChatApproval } from '@ruvo/client/chats/chat-events';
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
  pendingApprovals(sessionId: string): Promise<ChatApproval[]>;
  answerApproval(
    runId: string,
    choice: Choice,
    requestId: string | null,
    generation?: number,
  ): Promise<{ ok: boolean }>;
  /** What helpers ask for in that run. */
  swarmApprovals(swarmRunId: string): Promise<ChatApproval[]>;
  swarmApprove(swarmRunId: string, requestId: string, choice: Choice): Promise<unknown>;
  swarmAnswer(swarmRunId: string, question: number, text: string): Promise<unknown>;
  sendMessage(sessionId: string, text: string): Promise<unknown>;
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
  const mayAnswer = (asked: ChatApproval) => choice === 'deny' || approvableFromNotice(asked);

  if (kind === 'helper_input') {
    const [run, request] = [printed(swarmRunId), printed(requestId)];
    if (choice === 'once') {
      const asked = (await ops.swarmApprovals(run)).find((one) => one.requestId === request);
      if (!asked || !mayAnswer(asked)) return false;
    }
    await ops.swarmApprove(run, request, choice);
    return true;
  }

  const pending = await ops.pendingApprovals(printed(sessionId));
  const [asked, ...others] = pending.filter((one) => one.runId === runId);
  // With several, nobody knows which one was meant.
  if (!asked || others.length > 0 || !mayAnswer(asked)) return false;
  // The run may ask for something else by now.
  if (isText(requestId) && requestId !== asked.requestId) return false;
  return (await ops.answerApproval(asked.runId, choice, asked.requestId, asked.generation)).ok;
}

async function reply(data: unknown, text: string, ops: PushActionOps): Promise<boolean> {
  const { kind, sessionId, swarmRunId, requestId } = recordOf(data);
  if (!text || text.length > REPLY_MAX) return false;
  const question = questionNumber(requestId);
  if (kind !== 'helper_input') await ops.sendMessage(printed(sessionId), text);
  else if (question !== null) await ops.swarmAnswer(printed(swarmRunId), question, text);
  return true;
}
