/*
 * Runs handlePushAction against a fake server and compares both its result and the calls that
 * reached the server. The tables go from answers that are sent, through approvals that must open
 * the chat instead, to input that sends nothing. Failures are checked apart, because a refused
 * answer and an unheard one give different results.
 */
import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import type { TappedResult } from '@ruvo/client/transcript/approval-answers';
import { expect, test } from 'vitest';
import { handlePushAction, type PushActionOps } from './push-action';

/**
 * Harmless enough to be approved from a notification; the cases below add one obstacle at a time.
 */
const asked: ChatApproval = {
  runId: 'run',
  requestId: 'request',
  command: 'ls',
  description: '',
  choices: ['once', 'deny'],
  generation: 2,
};

/** A server that notes what it is told. `pending` waits in the chat, and the helpers ask for the same. */
function server(pending: ChatApproval[] = [asked], result: TappedResult | null = { ok: true }) {
  // Each entry is the name of a call followed by its arguments. Reading the pending approvals
  // isn't noted, so an empty list means that no answer was sent.
  const told: unknown[][] = [];
  const tell = async (...call: unknown[]) => {
    told.push(call);
    return result;
  };
  // Each of the answering calls gives the same result, so one argument decides whether the server
  // agrees, refuses or stays silent.
  const ops: PushActionOps = {
    pendingApprovals: async () => pending,
    swarmApprovals: async () => pending,
    // Notes only the request id, which is enough to tell which of the pending approvals was
    // denied.
    deny: (chat, { requestId }) => tell('deny', chat, requestId),
    swarmApprove: (...answer) => tell('approve', ...answer),
    swarmAnswer: (...answer) => tell('reply', ...answer),
    // A null result becomes false here, which means that the message was held back, not that it
    // failed.
    sendMessage: async (...message) => Boolean(await tell('message', ...message)),
  };
  return { ops, told };
}

/**
 * Carries no request id, so the question has to be found through its run.
 */
const chat = { kind: 'session_input', sessionId: 'chat', runId: 'run' };
const helper = { kind: 'helper_input', sessionId: 'chat', swarmRunId: 'team', requestId: 'request' };
/**
 * The number 12 in the request id is what swarmAnswer gets.
 */
const question = { ...helper, askKind: 'question', requestId: 'q:12' };
const automation = { kind: 'automation_needs_input', sessionId: 'chat' };
const OPENS_CHAT = { answered: false, open: '/session/chat' };
const DONE = { answered: true, open: null };

// A helper's denial goes through swarmApprove with the choice "deny", while a chat's has its own
// call. The reply " Blue " arrives without its spaces.
test.each([
  ['deny', chat, undefined, ['deny', 'chat', 'request']],
  ['approve', helper, undefined, ['approve', 'team', 'request', 'once']],
  ['deny', helper, undefined, ['approve', 'team', 'request', 'deny']],
  ['reply', question, ' Blue ', ['reply', 'team', 12, 'Blue']],
  ['reply', automation, 'Blue', ['message', 'chat', 'Blue']],
])('"%s" on %o is sent', async (button, data, text, call) => {
  const { ops, told } = server();
  expect(await handlePushAction(button, data, text, ops)).toEqual(DONE);
  expect(told).toEqual([call]);
});

/**
 * One reason each why approvableFromNotice refuses. The kind is matched in any case and anywhere
 * in the text, so Bank-Payment counts as a payment.
 */
const RISKS: Partial<ChatApproval>[] = [
  { sensitive: true },
  { hold: true },
  { overLimit: true },
  { kind: 'Bank-Payment' },
  { cost: { low: 1, high: 1, unit: 'credits', spent: 0, limit: null, over: false } },
];

/**
 * Approving in a chat fails even with a single matching request, since the notification can't say
 * which question it meant. Denying there needs exactly one request from the same run.
 */
const UNSUITED: [why: string, button: string, data: object, pending: ChatApproval[]][] = [
  ['nobody can tell what a chat asks by now', 'approve', chat, [asked]],
  ['nothing waits any more', 'deny', chat, []],
  ['two things wait', 'deny', chat, [asked, { ...asked, requestId: 'other' }]],
  ['another run asks', 'deny', chat, [{ ...asked, runId: 'other' }]],
  ['it was settled', 'approve', helper, []],
  ...RISKS.map((risk): (typeof UNSUITED)[number] => [
    `a helper’s is ${JSON.stringify(risk)}`,
    'approve',
    helper,
    [{ ...asked, ...risk }],
  ]),
];

test.each(UNSUITED)('the chat opens when %s: "%s"', async (_, button, data, pending) => {
  const { ops, told } = server(pending);
  expect(await handlePushAction(button, data, undefined, ops)).toEqual(OPENS_CHAT);
  expect(told).toEqual([]);
});

// The risks are weighed only for approving, so the same request that can't be approved here can
// still be denied.
test('"Deny" is sent whatever is asked for', async () => {
  for (const data of [chat, helper]) {
    const { ops } = server([{ ...asked, sensitive: true, hold: true }]);
    expect(await handlePushAction('deny', data, undefined, ops)).toEqual(DONE);
  }
});

// An ok that isn't true means that the server heard the answer but didn't take it: the chat opens
// and nothing is unsent. A null result makes isGiven throw, which handlePushAction turns into
// unsent.
test('what was answered otherwise, or isn’t heard, opens the chat', async () => {
  for (const data of [chat, helper]) {
    const answer = (result: TappedResult | null) =>
      handlePushAction('deny', data, undefined, server([asked], result).ops);
    expect(await answer({ ok: null })).toEqual(OPENS_CHAT);
    expect(await answer(null)).toEqual({ ...OPENS_CHAT, unsent: true });
  }
  // Replies to an automation go through sendMessage. False from it only opens the chat, while a
  // rejection also marks the answer as unsent.
  const reply = (ops: PushActionOps) => handlePushAction('reply', automation, 'Blue', ops);
  expect(await reply(server([], null).ops)).toEqual(OPENS_CHAT);
  const sendMessage = () => Promise.reject(new Error('The storage is full.'));
  expect(await reply({ ...server().ops, sendMessage })).toEqual({ ...OPENS_CHAT, unsent: true });
});

// 4001 characters is one too many for a reply. A payment id stops the approval before its category
// is looked at, and the payment history opens only where no chat is named. The malformed q:x gives
// no category at all.
test.each([
  ['reply', automation, '  ', '/session/chat'],
  ['reply', automation, 'x'.repeat(4001), '/session/chat'],
  ['reply', chat, 'Blue', '/session/chat'],
  ['approve', automation, undefined, '/session/chat'],
  ['approve', { ...chat, paymentId: 'pay' }, undefined, '/session/chat'],
  ['approve', { kind: 'purchase' }, undefined, '/payments/history'],
  ['review', { kind: 'payment_due' }, undefined, '/payments/history'],
  ['reply', { ...question, requestId: 'q:x' }, 'Blue', '/session/chat'],
])('"%s" on %o sends nothing', async (button, data, text, open) => {
  const { ops, told } = server();
  expect(await handlePushAction(button, data, text, ops)).toEqual({ answered: false, open });
  expect(told).toEqual([]);
});
