import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import { expect, test } from 'vitest';
import { handlePushAction, type PushActionOps } from './push-action';

const asked: ChatApproval = {
  runId: 'run',
  requestId: 'request',
  command: 'ls',
  description: '',
  choices: ['once', 'deny'],
  generation: 2,
};

/** A server that notes what it is told. `pending` waits in the chat, and the helpers ask for the same. */
function server(pending: ChatApproval[] = [asked], ok = true) {
  const told: unknown[][] = [];
  const tell = async (...call: unknown[]) => void told.push(call);
  const ops: PushActionOps = {
    pendingApprovals: async () => pending,
    swarmApprovals: async () => pending,
    async answerApproval(...answer) {
      await tell('answer', ...answer);
      return { ok };
    },
    swarmApprove: (...answer) => tell('approve', ...answer),
    swarmAnswer: (...answer) => tell('reply', ...answer),
    sendMessage: (...message) => tell('message', ...message),
  };
  return { ops, told };
}

const chat = { kind: 'session_input', sessionId: 'chat', runId: 'run' };
const helper = { kind: 'helper_input', sessionId: 'chat', swarmRunId: 'team', requestId: 'request' };
const question = { ...helper, askKind: 'question', requestId: 'q:12' };
const automation = { kind: 'automation_needs_input', sessionId: 'chat' };
const OPENS_CHAT = { answered: false, open: '/session/chat' };
const DONE = { answered: true, open: null };

test.each([
  ['approve', chat, undefined, ['answer', 'run', 'once', 'request', 2]],
  ['deny', chat, undefined, ['answer', 'run', 'deny', 'request', 2]],
  ['approve', helper, undefined, ['approve', 'team', 'request', 'once']],
  ['deny', helper, undefined, ['approve', 'team', 'request', 'deny']],
  ['reply', question, ' Blue ', ['reply', 'team', 12, 'Blue']],
  ['reply', automation, 'Blue', ['message', 'chat', 'Blue']],
])('"%s" on %o is sent', async (button, data, text, call) => {
  const { ops, told } = server();
  expect(await handlePushAction(button, data, text, ops)).toEqual(DONE);
  expect(told).toEqual([call]);
});

const RISKS: Partial<ChatApproval>[] = [
  { sensitive: true },
  { hold: true },
  { overLimit: true },
  { kind: 'Bank-Payment' },
  { cost: { low: 1, high: 1, unit: 'credits', spent: 0, limit: null, over: false } },
];

const UNSUITED: [why: string, data: object, pending: ChatApproval[]][] = [
  ['nothing waits any more', chat, []],
  ['two things wait', chat, [asked, { ...asked, requestId: 'other' }]],
  ['another run asks', chat, [{ ...asked, runId: 'other' }]],
  ['the run asks for something else by now', { ...chat, requestId: 'former' }, [asked]],
  ['it was settled', helper, []],
  ...RISKS.flatMap((risk): typeof UNSUITED => [
    [`it is ${JSON.stringify(risk)}`, chat, [{ ...asked, ...risk }]],
    [`a helper’s is ${JSON.stringify(risk)}`, helper, [{ ...asked, ...risk }]],
  ]),
];

test.each(UNSUITED)('"Approve" opens the chat when %s', async (_, data, pending) => {
  const { ops, told } = server(pending);
  expect(await handlePushAction('approve', data, undefined, ops)).toEqual(OPENS_CHAT);
  expect(told).toEqual([]);
});

test('"Deny" is sent whatever is asked for', async () => {
  for (const data of [chat, helper]) {
    const { ops } = server([{ ...asked, sensitive: true, hold: true }]);
    expect(await handlePushAction('deny', data, undefined, ops)).toEqual(DONE);
  }
});

test('what the server refuses or doesn’t hear opens the chat', async () => {
  expect(await handlePushAction('deny', chat, undefined, server([asked], false).ops)).toEqual(OPENS_CHAT);
  const lost = {
    ...server().ops,
    sendMessage: () => Promise.reject(new TypeError('Network request failed')),
  };
  expect(await handlePushAction('reply', automation, 'Blue', lost)).toEqual({ ...OPENS_CHAT, unsent: true });
});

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
