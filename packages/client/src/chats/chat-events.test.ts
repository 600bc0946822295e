import { describe, expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import {
  approvalRefusal,
  type ChatEvent,
  isTerminalFor,
  pendingApprovalEvent,
  pendingSteerOf,
  storedApprovals,
  stripHelperLabel,
  toChatEvent,
} from './chat-events';

const read = (event: string, data: unknown) =>
  toChatEvent({ event, data: typeof data === 'string' ? data : JSON.stringify(data) });

const approvalFrom = (request: object) => read('approval.request', request).approval;

test.each<[what: string, event: string, data: unknown, expected: Partial<ChatEvent>]>([
  [
    'the type in the payload',
    'message',
    { type: 'assistant.delta', text: 'a' },
    { type: 'assistant.delta', delta: 'a' },
  ],
  ['data that is no JSON', 'assistant.delta', 'oops', { raw: 'oops', delta: '' }],
  ['a JSON null', 'tool.started', null, { raw: null, name: 'tool' }],
  [
    'an error as the end of the run',
    'error',
    { message: 'Broken' },
    { type: 'run.failed', raw: { message: 'Broken', code: 'agent_error', error: 'Broken' } },
  ],
  [
    'the code of an error',
    'error',
    { code: 'x', error: { message: 'No' } },
    { raw: { code: 'x', error: 'No' } },
  ],
  [
    'an answered approval',
    'approval.responded',
    { run_id: 'r', request_id: '', choice: 'maybe' },
    { runId: 'r', requestId: null, choice: null },
  ],
  ['types it does not know', 'swarm.run', { a: 1 }, { type: 'swarm.run', raw: { a: 1 } }],
])('reads %s', (_, event, data, expected) => expect(read(event, data)).toMatchObject(expected));

describe('an approval', () => {
  test('keeps the choices that exist, in their order', () => {
    expect(approvalFrom({ choices: ['deny', 'maybe', 'once'] })?.choices).toEqual(['deny', 'once']);
    expect(approvalFrom({ choices: ['maybe'] })?.choices).toEqual(['once', 'deny']);
  });

  test('of a helper names the helper apart from its description', () => {
    const swarm = { run_id: 's1', member_id: 'm1', goal: 'Tidy up' };
    const description = 'Helper “Ann” on Studio: run a command';
    expect(approvalFrom({ description, swarm, cost: { over: true } })).toMatchObject({
      description: 'run a command',
      helper: { runId: 's1', memberId: 'm1', goal: 'Tidy up', node: null, childSessionId: null },
      overLimit: true,
    });
    expect(approvalFrom({ description, swarm: { run_id: 's1' } })?.helper).toBeUndefined();
    expect(stripHelperLabel(`Ask ${description}`)).toBe(`Ask ${description}`);
  });

  test('of a chat state is taken in either form', () => {
    const shaped = { runId: 'r', requestId: 'q', command: 'ls', description: '', choices: ['once'] };
    expect(pendingApprovalEvent(shaped).approval).toBe(shaped);
    expect(pendingApprovalEvent({ run_id: 'r', request_id: 'q' }).approval).toMatchObject({
      runId: 'r',
      requestId: 'q',
    });
    expect(pendingApprovalEvent(undefined)).toMatchObject({ type: 'approval.request', raw: {} });
  });

  test('of the history has a time in milliseconds and a request id', () => {
    const card = { request_id: 'q' };
    const answer = { choice: 'once', via: 'timer', after_s: 20 };
    const cards = [
      { card, at: 999_999_999_999, answer },
      { card, at: 1_000_000_000_000, expired: true },
      { card: {}, at: 5 },
      { card },
      null,
    ];
    expect(storedApprovals(cards)).toMatchObject([
      { at: 999_999_999_999_000, expired: false, answer: { choice: 'once', via: 'timer', afterS: 20 } },
      { at: 1_000_000_000_000, expired: true, answer: null },
    ]);
  });

  test.each([
    [
      'already_answered',
      { choice: 'once', via: 'timer', after_s: 20 },
      { choice: 'once', via: 'timer', afterS: 20 },
    ],
    ['already_answered', { choice: 'deny', via: 'phone' }, { choice: 'deny' }],
    ['already_answered', { choice: 'maybe' }, undefined],
    ['gone', { choice: 'once' }, undefined],
  ])('refused as %s with %o was answered by %o', (code, details, answered) => {
    const refusal = approvalRefusal(new OstrelApiError(409, code, '', { details }));
    expect(refusal).toEqual({ ok: false, ...(answered && { answered }) });
  });
});

test.each([
  ['run.completed', { run_id: 'r' }, true],
  ['run.failed', { run_id: '' }, true],
  ['run.cancelled', 'no JSON', true],
  ['run.completed', { run_id: 'another' }, false],
  ['run.backgrounded', { run_id: 'r' }, false],
])('%s with %o ends the run: %s', (type, raw, ends) => expect(isTerminalFor({ type, raw }, 'r')).toBe(ends));

test.each([
  ['run.backgrounded', ' go on ', 'go on'],
  ['run.completed', '  ', null],
  ['assistant.delta', 'go on', null],
])('%s with steering %o leaves %o', (type, pending_steer, left) =>
  expect(pendingSteerOf({ type, raw: { pending_steer } })).toBe(left),
);
