/*
 * Checks how a chat's turns become the thread that its cards read, how its calls are split into
 * segments, and when a card waits after a press. The helpers build turns and steps with the least
 * they need. Many checks use toBe on purpose: a thread is read again while an answer grows, and
 * parts that haven't changed must stay the same objects, not merely equal ones.
 */
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { isWaiting } from './is-waiting';
import { EMPTY_THREAD, liveThread } from './live-thread';
import { splitCalls } from './split-calls';

/**
 * `more` is spread last, so a test can replace any default.
 */
const step = (id: string, name: string, more: Partial<ToolStep> = {}): ToolStep => ({
  id,
  name,
  args: null,
  preview: null,
  status: 'done',
  endedAt: null,
  textOffset: 0,
  ...more,
});
const answer = (...steps: ToolStep[]): Turn => ({
  id: `a${steps[0]?.id}`,
  role: 'assistant',
  text: '',
  steps,
  status: 'done',
});
const message = (text: string): Turn => ({ id: text, role: 'user', text, steps: [], status: 'done' });

/**
 * Card, call and title share one id here. As `more` comes last, a test can also take the result
 * away by passing undefined.
 */
const shown = (id: string, more: Partial<ToolStep> = {}) =>
  step(id, 'ui_show', {
    args: { spec: { title: id } },
    result: { json: { card_id: id, version: 1 } },
    ...more,
  });
/**
 * The ask lies in the result, not in the tool's name; the id of the service is apart from that of
 * the step.
 */
const ask = (id: string, service: string, more: Partial<ToolStep> = {}) =>
  step(id, 'mail', { result: { json: { connect: { id: service, need: 'connect' } } }, ...more });

test('a chat without cards always has the same thread', () => {
  expect(liveThread([message('Hi'), answer(step('1', 'terminal'))])).toBe(EMPTY_THREAD);
  const before = liveThread([answer(shown('1'))]);
  expect(before).not.toBe(EMPTY_THREAD);
  // The earlier thread had a card, but its turns are gone, so the shared empty one comes back.
  expect(liveThread([message('Hi')], before)).toBe(EMPTY_THREAD);
});

test('a growing answer leaves the cards as they are', () => {
  const turns = [
    answer(shown('1'), ask('2', 'google', { callId: 'c' })),
    message('[card 1 v1] user pressed "Go" (go)'),
  ];
  const before = liveThread(turns);
  // The message names card 1 at version 1, and that becomes the key "1:1", the same form that
  // isWaiting looks up.
  expect([...before.answered]).toEqual(['1:1']);
  const writing = { ...answer(step('3', 'terminal')), text: 'And' };
  const next = liveThread([...turns, writing], before);
  // Only the text has grown, so even the thread itself is the same object.
  expect(liveThread([...turns, { ...writing, text: 'And so' }], next)).toBe(next);
  expect(next.cards).toBe(before.cards);
  const another = liveThread([...turns, answer(shown('4'))], next);
  // A new card makes a new thread, but the entry of the old card is kept.
  expect(another.cards.get('1')).toBe(before.cards.get('1'));
  expect([...another.byCall.keys()]).toEqual(['1', '4']);
});

test('a press counts as undelivered until the server has it', () => {
  const press = message('[card 1 v1] user pressed "Go" (go)');
  const waiting = liveThread([answer(shown('1')), { ...press, delivery: 'queued' }]);
  expect([...waiting.undelivered]).toEqual(['1:1']);
  expect(liveThread([answer(shown('1')), press], waiting).undelivered.size).toBe(0);
  // A failed press counts nowhere, neither as a press nor as an answer, so the card is as if
  // nobody had pressed it.
  const refused = liveThread([answer(shown('1')), { ...press, delivery: 'failed' }]);
  expect([refused.presses.size, refused.answered.size, refused.undelivered.size]).toEqual([0, 0, 0]);
});

test('a refused card is not there, and one that a stop cut off waits for its name', () => {
  // Without a result there is no card id. The call that merely failed is dropped, while the
  // stopped one is kept under "pending:" and the id of its step.
  const late = { result: undefined, status: 'failed' } as const;
  const { cards } = liveThread([answer(shown('1', late), shown('2', { ...late, stopped: true }))]);
  expect([...cards.keys()]).toEqual(['pending:2']);
});

test('an answer asks for each service once, and only the last ask of a chat counts', () => {
  const turns = [
    answer(ask('1', 'google', { startedAt: 5 }), ask('2', 'google'), ask('3', 'slack', { callId: 'c' })),
    message('Later'),
    answer(ask('4', 'google', { endedAt: 7 })),
  ];
  // Flattened to rows in the order of the asks, so that order is checked too.
  const facts = Array.from(liveThread(turns).connect, ([id, entry]) => {
    const { key, latest, turnIsLast, laterUserTurn, calledAt } = entry;
    return [id, entry.ask.id, key, latest, turnIsLast, laterUserTurn, calledAt];
  });
  // Step 2 is missing, as its answer had already asked for google. Step 1 is not the latest
  // because step 4 asks for google again, while slack's only ask stays the latest in an older
  // answer. The time is the step's start, else its end; step 3 has neither, nor has its turn,
  // which leaves null.
  expect(facts).toEqual([
    ['1', 'google', '1', false, false, true, 5],
    ['3', 'slack', 'c', true, false, true, null],
    ['4', 'google', '4', true, true, false, 7],
  ]);
});

test('cards stand between the rows of other calls, and services to connect behind those', () => {
  const [a, b, c] = [step('a', 'terminal'), ask('b', 'google'), step('c', 'terminal')];
  // The update and the failed card should leave no trace. The last call repeats `a` to show that a
  // card ends a group and later calls begin another.
  const calls = [a, step('u', 'ui_update'), b, c, shown('s'), shown('gone', { status: 'failed' }), a];
  const segments = splitCalls(calls, liveThread([answer(...calls)]));
  // The ask is found twice: as a call among the rows, and as its own segment after them. A group
  // is keyed by its first call, hence "ga" for both.
  expect(segments.map((part) => [part.key, part.kind === 'tools' ? part.calls : part.kind])).toEqual([
    ['ga', [a, b, c]],
    ['kb', 'connect'],
    ['cs', 'card'],
    ['ga', [a]],
  ]);
});

/**
 * Version 2 is answered in the chat, but with no sentVersion nothing was pressed here.
 */
const pressed = { cardId: 'c', version: 2, answered: new Set(['c:2']), sentVersion: null, sentAt: 0 };

// While the assistant works, an answer found in the chat is enough, but version 3 doesn't wait for
// a press on version 2. When it isn't at work, only a press made here counts, and only for less
// than 6000 ms: at 5999 the card waits, at 6000 no longer.
test.each([
  [{}, false],
  [{ streaming: true }, true],
  [{ streaming: true, version: 3, sentVersion: 2 }, false],
  [{ streaming: true, answered: new Set<string>(), sentVersion: 2 }, true],
  [{ sentVersion: 2, now: 5999 }, true],
  [{ sentVersion: 2, now: 6000 }, false],
])('after a press with %j a card waits: %s', (more, waits) => {
  expect(isWaiting({ ...pressed, streaming: false, now: 6000, ...more })).toBe(waits);
});
