/*
 * Runs the steps of a chat's state as plain functions, without a host or a server. The starting
 * states are built by the steps themselves, each from the one before, and are shared by the tests,
 * which works because a step returns a new state and leaves the old one as it was. A table then
 * tries steps on these states, and the tests after it follow single rules through several steps.
 */
import { toChatEvent } from '@ruvo/client/chats/chat-events';
import type { ChangeRecord } from '@ruvo/client/transcript/file-changes';
import { assistantTurn, userTurn } from '@ruvo/client/transcript/new-turns';
import type { Turn } from '@ruvo/client/transcript/turns';
import { describe, expect, test } from 'vitest';
import * as state from './chat-state';
import { toldChanges } from './file-changes';
import * as reply from './reply-steps';
import * as stored from './stored-messages';

/**
 * Joins the steps of three files under one name; of two exports with the same name, the later
 * spread would win.
 */
const chat = { ...state, ...reply, ...stored };

const NOW = 9;
/**
 * The body is spread after `run_id`, so a test can name another run in it.
 */
const event = (type: string, body: object = {}) =>
  toChatEvent({ event: type, data: JSON.stringify({ run_id: 'r1', ...body }) });
/**
 * The fixed id lets a later test tell this turn from the server's copy of it.
 */
const message = { ...userTurn('Hi'), id: 'm1' };
const live = assistantTurn(0);

const idle = { ...chat.newChatState(), sessionId: 'chat', turns: [userTurn('Earlier')] };
const sending = chat.sending(idle, message, live);
/**
 * "Hello" is in the live turn of `doing` now; `turns` gets it with `shown`.
 */
const streaming = chat.heard(
  chat.accepted(sending),
  event('assistant.delta', { delta: 'Hello', seq: 4 }),
  NOW,
);
/**
 * No message from here belongs to this run, so only its empty live turn follows "Earlier".
 */
const following = chat.following(idle, { live, runId: 'r1', device: 'Laptop' }, null);
const STATES = { idle, sending, streaming, following };

/**
 * A finished turn is its bare text, another has its status behind it. A live turn without text
 * gives " (streaming)", hence the two spaces after the last bar in the table.
 */
const shownAs = ({ doing, turns }: state.ChatState) => [
  doing.is,
  turns.map(({ text, status }: Turn) => (status === 'done' ? text : `${text} (${status})`)).join(' | '),
];

describe('every step from every state', () => {
  const STEPS = {
    accepted: chat.accepted,
    notSent: chat.notSent,
    // `looking` leaves `turns` alone, so `shown` has to bring the live text into them before they
    // are compared.
    looking: (state: state.ChatState) => chat.shown(chat.looking(state, null)),
    told: (state: state.ChatState) => chat.ended(chat.heard(state, event('run.completed'), NOW), 'told', NOW),
    lost: (state: state.ChatState) => chat.ended(state, 'lost', NOW),
  };
  // A step that doesn't fit changes nothing.
  test.each([
    ['idle', 'accepted', null],
    ['idle', 'lost', null],
    ['sending', 'accepted', ['streaming', 'Earlier | Hi |  (streaming)']],
    ['sending', 'notSent', ['idle', 'Earlier']],
    ['sending', 'looking', ['missing', 'Earlier | Hi |  (streaming)']],
    ['sending', 'lost', null],
    ['streaming', 'accepted', null],
    ['streaming', 'notSent', null],
    ['streaming', 'looking', ['missing', 'Earlier | Hi | Hello (streaming)']],
    ['streaming', 'told', ['idle', 'Earlier | Hi | Hello']],
    ['streaming', 'lost', ['idle', 'Earlier | Hi | Hello (error)']],
    ['following', 'lost', ['idle', 'Earlier |  (error)']],
  ] as const)('%s, %s', (from, step, outcome) => {
    const state = STATES[from];
    const next = STEPS[step](state);
    // The very same object is asked for, not an equal one: `ChatCore.stream` compares by identity
    // to see that there is nothing to draw.
    if (outcome) expect(shownAs(next)).toEqual(outcome);
    else expect(next).toBe(state);
  });
});

test('a reply that one stream told from its first event to its last needs no second look', () => {
  const told = chat.ended(chat.heard(streaming, event('run.completed'), NOW), 'told', NOW);
  expect([told.checkAt, told.seenRun]).toEqual([null, 'r1']);
  // A lost stream is looked into after a pause, here at 9 + 10,000 = 10,009. A run that was joined
  // midway gets 0, as `outdated` sets it, even if its end was told.
  expect(chat.ended(streaming, 'lost', NOW).checkAt).toBe(NOW + chat.RETRY_MS);
  expect(chat.ended(following, 'told', NOW).checkAt).toBe(0);
});

test('events of other runs, and events after the end, change nothing', () => {
  expect(chat.heard(streaming, event('assistant.delta', { delta: '!', run_id: 'r2' }), NOW)).toBe(streaming);
  // The run id would fit here, but an idle chat has no live turn to add to.
  expect(chat.heard(idle, event('assistant.delta', { delta: '!' }), NOW)).toBe(idle);
});

test('how one run failed says nothing of the next', () => {
  const failed = chat.ended(chat.heard(streaming, event('run.failed', { error: 'Full' }), NOW), 'told', NOW);
  const rows = [
    { id: 1, role: 'user', content: 'Hi', timestamp: 1 },
    { id: 2, role: 'assistant', content: 'Hello', timestamp: 2 },
    { id: 3, role: 'user', content: 'Again', timestamp: 3 },
    { id: 4, role: 'assistant', content: 'Yes', timestamp: 4 },
  ];
  const history = { messages: rows, runs: [], changes: [], more: false };
  // The second message goes out from the failed state, so what that state still knows of the first
  // run's end is carried along.
  const missing = chat.looking(chat.sending(failed, userTurn('Again'), assistantTurn(0)), null);
  const lost = chat.ended(missing, 'lost', NOW);
  // The history names no runs, so "error" on the last turn could only come from the first run's
  // failure.
  expect(chat.reloaded(lost, history, null).turns.at(-1)).toMatchObject({ text: 'Yes', status: 'done' });
});

test('a history that comes while a reply streams fills in what was before, and keeps the live turn', () => {
  const rows = [
    { id: 1, role: 'user', content: 'Long ago', timestamp: 1 },
    { id: 2, role: 'assistant', content: 'Yes', timestamp: 2 },
    { id: 3, role: 'user', content: 'Hi', timestamp: Date.now() / 1000 },
  ];
  const history = { messages: rows, runs: [], changes: [], more: false };
  // "Earlier" is left out of the turns here, so whatever stands before "Hi" must come from the
  // history.
  const next = chat.shown(chat.reloaded({ ...streaming, turns: [message, live] }, history, null));
  expect(shownAs(next)).toEqual(['streaming', 'Long ago | Yes | Hi | Hello (streaming)']);
  // The stored "Hi" has the id 3, but the turn keeps `m1`: the two are merged, not listed twice.
  expect(next.turns.map(({ id }) => id)).toEqual(['1', '2', 'm1', live.id]);
});

test('a chat that was taken back before an app’s end keeps what was written since', () => {
  const turns = ['Old', 'Behind it', 'Since then'].flatMap((text) => [
    { ...userTurn(text), id: text },
    { ...assistantTurn(0), id: `To ${text}` },
  ]);
  // "Old" is taken back, which leaves "Behind it" and "Since then" as the later questions. With
  // `behind` 1 the turns from "Since then" on stay; with 2 there is no such question, and without
  // a number all that follows goes.
  const left = (behind?: number) =>
    chat.rewound({ ...idle, turns }, 'Old', '1', behind).turns.map(({ id }) => id);
  expect([left(1), left(2), left()]).toEqual([['Since then', 'To Since then'], [], []]);
});

test('of what runs have changed, the answer to the latest question counts, and none tells nothing', () => {
  const record = (state: 'applied' | 'undone') => [{ id: 'c', state } as ChangeRecord];
  const known = toldChanges(chat.newChatState(), record('undone'), 2);
  // The last argument is when the changes were asked for. An answer to question 1 comes too late
  // after that to question 2, and an empty one is ignored even at 3.
  expect(toldChanges(known, record('applied'), 1)).toBe(known);
  expect(toldChanges(known, [], 3)).toBe(known);
  expect(toldChanges(known, record('applied'), 3).changes).toEqual(record('applied'));
});
