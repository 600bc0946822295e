/*
 * Feeds raw stream events, stored approval cards and refusals through the readers of chat events
 * and compares the shaped results. Live requests enter through `toChatEvent`, while cards the
 * server kept enter through `pendingApprovalEvent` or `storedApprovals`; these paths must agree on
 * one shape. Much of the input is deliberately damaged, because the payloads are unchecked JSON
 * and a bad field should be dropped or replaced without losing the event.
 */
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

/**
 * A string goes in untouched, so a case can supply data that is no JSON; anything else is
 * serialised first, which turns null into the valid JSON text `null`.
 */
const read = (event: string, data: unknown) =>
  toChatEvent({ event, data: typeof data === 'string' ? data : JSON.stringify(data) });

const approvalFrom = (request: object) => read('approval.request', request).approval;

// Only the fields named in the last column are compared, so a case may leave out the rest of the
// event.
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
    // Unknown choices are filtered out and the request's own order stays. When nothing is left,
    // once and deny stand in, so the card can still be answered.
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
    // A swarm with neither a member nor a goal yields no helper; the run id alone is not enough.
    expect(approvalFrom({ description, swarm: { run_id: 's1' } })?.helper).toBeUndefined();
    // The label is removed only at the very start, so text that merely contains one stays whole.
    expect(stripHelperLabel(`Ask ${description}`)).toBe(`Ask ${description}`);
  });

  test('of a chat state is checked and shaped in either form, and keeps what it costs and when it was asked', () => {
    const cost = { low: 1.5, high: 3, unit: 'credits', spent: 10, limit: 20, over: true };
    // The client's own form, in camel case. Its string `runId` is what makes `keptApproval`
    // translate it back into a request before shaping.
    const own = {
      runId: 'r',
      requestId: 'q',
      generation: 2,
      command: 'rm -rf ~/old',
      description: 'recursive delete',
      choices: ['once', 'session', 'always', 'maybe', 'deny'],
      helper: { runId: 's', memberId: 'm', goal: 'Tidy up', node: null, childSessionId: null },
      cost,
      after: { tools: 2 },
    };
    // Expected from both forms. The command's target under the home directory brings the hold and
    // leaves only once and deny of the offered choices.
    const shaped = {
      runId: 'r',
      requestId: 'q',
      generation: 2,
      hold: true,
      choices: ['once', 'deny'],
      what: { id: 'deleteAt', target: '~/old' },
      helper: own.helper,
      overLimit: true,
      cost,
      after: { tools: 2 },
    };
    // Builds the stream's form of the same approval by renaming keys; `cost` and `after` have the
    // same names in both and travel along in `same`.
    const { runId: run_id, requestId: request_id, generation: execution_generation, helper, ...same } = own;
    const swarm = { run_id: 's', member_id: 'm', goal: 'Tidy up' };
    const streamed = { ...same, run_id, request_id, execution_generation, swarm };
    for (const stored of [own, streamed]) {
      expect(pendingApprovalEvent(stored).approval).toMatchObject(shaped);
      expect(storedApprovals([{ card: stored, at: 1 }])).toMatchObject([{ approval: shaped }]);
    }
    // A live request takes its price from the same code, but `after` is read only from kept
    // approvals.
    expect(approvalFrom(streamed)).toMatchObject({ cost, overLimit: true });

    // The same delete inside a plain folder needs no hold until the helper runs on a named node,
    // so `node` has to survive the translation.
    const tidyUp = { ...own, command: 'rm -rf build' };
    const onStudio = { ...tidyUp, helper: { ...helper, node: 'Studio' } };
    expect(pendingApprovalEvent(tidyUp).approval?.hold).toBeUndefined();
    expect(pendingApprovalEvent(onStudio).approval?.hold).toBe(true);
    const label = 'Helper “Ann” on Studio: ';
    expect(
      approvalFrom({
        command: 'rm -rf build',
        description: `${label}recursive delete`,
        choices: own.choices,
        swarm: { ...swarm, node: 'Studio' },
      }),
    ).toMatchObject({ hold: true, choices: ['once', 'deny'], description: 'recursive delete' });

    // `overLimit` outlives the unreadable price because `requestOf` copies it into `cost.over`,
    // which is read separately from the amounts. A `low` that is text discards the whole cost, and
    // an `after` that is no record is dropped.
    const damaged = { ...own, overLimit: true, cost: { low: '1' }, after: 2, choices: [], command: 7 };
    const mended = pendingApprovalEvent(damaged).approval;
    expect(mended).toMatchObject({ command: '7', choices: ['once', 'deny'], overLimit: true });
    expect(mended).not.toHaveProperty('cost');
    expect(mended).not.toHaveProperty('after');
    expect(pendingApprovalEvent(undefined)).toMatchObject({ type: 'approval.request', raw: {} });
  });

  test('of the history has a time in milliseconds and a request id', () => {
    const card = { request_id: 'q' };
    const answer = { choice: 'once', via: 'timer', after_s: 20 };
    // Times below 1,000,000,000,000 count as seconds and are multiplied by 1000; that exact value
    // is already milliseconds. The last three entries vanish for want of a request id, a time or a
    // record.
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

  // An unknown `via` such as phone is left out but the answer stays; an unknown choice or another
  // error code leaves no answer at all.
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

// An empty `run_id` or a payload that is no JSON names no run, so the event counts for the watched
// run `r`. Backgrounding is not an end.
test.each([
  ['run.completed', { run_id: 'r' }, true],
  ['run.failed', { run_id: '' }, true],
  ['run.cancelled', 'no JSON', true],
  ['run.completed', { run_id: 'another' }, false],
  ['run.backgrounded', { run_id: 'r' }, false],
])('%s with %o ends the run: %s', (type, raw, ends) => expect(isTerminalFor({ type, raw }, 'r')).toBe(ends));

// Steering text is trimmed, and blank text counts as none. Backgrounding hands it back too,
// although it does not end the run.
test.each([
  ['run.backgrounded', ' go on ', 'go on'],
  ['run.completed', '  ', null],
  ['assistant.delta', 'go on', null],
])('%s with steering %o leaves %o', (type, pending_steer, left) =>
  expect(pendingSteerOf({ type, raw: { pending_steer } })).toBe(left),
);
