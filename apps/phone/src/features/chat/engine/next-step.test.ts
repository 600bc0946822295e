/*
 * Checks which single step `nextStep` picks for a chat: deliver a message, load, catch up, or wait
 * until some time. Each case lays a few changes over a new chat and over a phone that is online at
 * `NOW`, then compares the whole step, so the message that is chosen counts as well.
 */
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import type { Steering } from '@ruvo/client/transcript/steering';
import { expect, test } from 'vitest';
import { newEntry, type OutboxEntry } from '#/state/outbox/outbox-rules';
import { type ChatState, newChatState } from './chat-state';
import { nextStep } from './next-step';

/**
 * Times in the cases are relative to this: a `checkAt` of 0 is due already, a `nextAt` of 5000 is
 * still ahead.
 */
const NOW = 1000;
const message = (changes: Partial<OutboxEntry> = {}): OutboxEntry => ({
  ...newEntry({ id: 'm1', sessionId: 'chat', text: 'Hi', now: NOW }),
  ...changes,
});
/**
 * Its id differs from that of `message()`, so a case with both tells which one goes first.
 */
const steer = (steering: Partial<Steering> = {}) =>
  message({ id: 's1', text: 'And this', steer: { state: 'queued', ...steering } });
const streaming = {
  is: 'streaming',
  live: assistantTurn(0),
  stopping: false,
  runId: 'r1',
  messageId: 'm0',
  lastSeq: 1,
} as const;
/**
 * Its run isn't the `r1` of `streaming`. Only the case with `seenRun` set to `r2` has looked at it
 * before.
 */
const running = { id: 'chat', title: null, run_state: 'running', run_id: 'r2' } as const;
const deliver = { do: 'deliver', message: message() };
/**
 * No time is set at which to look again.
 */
const rest = { do: 'wait', until: Number.POSITIVE_INFINITY };

type Case = [what: string, state: Partial<ChatState>, around: object, next: object];

// The last three cases differ only in the steer: queued, it goes out itself; held, it lets `m1`
// past; with an edit open, neither goes.
test.each<Case>([
  ['nothing to do', {}, {}, rest],
  ['a waiting message', { waiting: [message()] }, {}, deliver],
  ['no signal', { waiting: [message()] }, { online: false }, rest],
  ['one that failed holds back the others', { waiting: [message({ state: 'failed' }), message()] }, {}, rest],
  ['a later attempt', { waiting: [message({ nextAt: 5000 })] }, {}, { do: 'wait', until: 5000 }],
  ['a reply is on its way', { doing: streaming, waiting: [message()], checkAt: 0 }, {}, rest],
  [
    'a reply without what came before it',
    { doing: streaming, loading: true, checkAt: 0 },
    {},
    { do: 'load' },
  ],
  ['something was missed', { checkAt: 0, waiting: [message()] }, {}, { do: 'catch up' }],
  ['it is asked for already', { doing: { is: 'looking' }, waiting: [message()] }, {}, rest],
  [
    'a typed message waits for no look',
    { doing: { is: 'looking' }, waiting: [message()], typed: 'm1' },
    {},
    deliver,
  ],
  ['a run that began elsewhere', {}, { row: running }, { do: 'catch up' }],
  ['one that was over at once', {}, { row: { ...running, run_state: 'completed' } }, { do: 'catch up' }],
  ['it was looked at before', { seenRun: 'r2' }, { row: running }, rest],
  [
    'one for the run that is over',
    { waiting: [steer(), message()] },
    {},
    { do: 'deliver', message: steer() },
  ],
  [
    'one that was held back lets others past',
    { waiting: [steer({ state: 'held' }), message()] },
    {},
    deliver,
  ],
  ['one that is being rewritten holds them back', { waiting: [steer({ edit: 'And' }), message()] }, {}, rest],
])('%s', (_, state, around, next) => {
  const chat = { ...newChatState(), sessionId: 'chat', ...state };
  expect(nextStep(chat, { now: NOW, online: true, ...around })).toEqual(next);
});
