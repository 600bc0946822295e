/*
 * Checks the pure functions that turn a chat's turns into what a screen shows: the status line,
 * the order of text and tool calls, durations, plans and the like. Cases spread a few fields over
 * fresh turns from the factories in new-turns, so they lean on the defaults set there.
 */
import { expect, it } from 'vitest';
import { assistantTurn, emptyAnswer, userTurn } from './new-turns';
import { continueFrom, deviceMarks, orbFor, settlePlan, statusLine, turnParts, workedMs } from './turn-views';
import type { ToolStep, Turn } from './turns';

const step = (textOffset: number, fields: Partial<ToolStep> = {}): ToolStep => ({
  id: `t${textOffset}`,
  name: 'read_file',
  args: { path: 'a.txt' },
  preview: null,
  status: 'done',
  endedAt: null,
  textOffset,
  ...fields,
});

// The rows without a status rely on assistantTurn() being in the streaming state. A running step
// outranks text, even with a finished step after it, and text that ends in a blank line reads as
// thinking again.
it.each<[Partial<Turn>, string | null]>([
  [{ status: 'done' }, null],
  [{ approvals: [{ state: 'pending' }] as Turn['approvals'] }, 'Waiting for you'],
  [{ text: 'x', steps: [step(0, { status: 'running' }), step(1)] }, 'Reading a.txt'],
  [{ text: 'x' }, 'Writing…'],
  [{ text: 'x\n\n' }, 'Thinking…'],
])('%j reads %j', (turn, line) => {
  expect(statusLine({ ...assistantTurn(), ...turn })).toBe(line);
});

// In the last row the text between 3 and 5 is only white space, so t5 joins t3's group and that
// space opens the next text. Offset 99 is clamped to the length, 9.
it.each([
  ['abcdefgh', [3], ['abc', ['t3'], 'defgh']],
  ['abcdefgh', [0], [['t0'], 'abcdefgh']],
  ['abc \n def', [3, 5, 99], ['abc', ['t3', 't5'], ' \n def', ['t99']]],
])('%j with steps at %j is told in order', (text, offsets, parts) => {
  const told = turnParts({ text, steps: offsets.map((offset) => step(offset)) });
  expect(told.map((part) => (part.kind === 'text' ? part.text : part.calls.map(({ id }) => id)))).toEqual(
    parts,
  );
  expect(new Set(told.map(({ key }) => key)).size).toBe(told.length);
});

it('knows how long a turn took, up to six hours', () => {
  // Both bounds are exclusive: 5 - 1 gives 4, while zero and exactly six hours give null.
  const took = (endedAt: number) => workedMs({ ...emptyAnswer(), startedAt: 1, endedAt });
  expect([took(5), took(1), took(1 + 6 * 3_600_000)]).toEqual([4, null, null]);
});

it('gathers what a new chat needs to go on', () => {
  const turns = [
    userTurn('One'),
    emptyAnswer('a'),
    { ...userTurn(' Two '), contextBefore: { summary: 'They met.' } },
    emptyAnswer('b'),
  ];
  expect(continueFrom(turns, 'a')).toEqual({ ask: 'One', summary: null, recent: [] });
  // The last question before the turn becomes the ask, trimmed; earlier ones become recent.
  expect(continueFrom(turns, 'b')).toEqual({ ask: 'Two', summary: 'They met.', recent: ['One'] });
  expect(continueFrom([], 'b')).toBeNull();
});

it('marks messages by their device once there are several', () => {
  const sent = (id: string, fromDevice?: string): Turn => ({ ...userTurn(''), id, fromDevice });
  expect(deviceMarks([sent('a', 'phone'), sent('b')], 'phone')).toEqual(new Set());
  // A second device marks this device's own message too.
  expect(deviceMarks([sent('a', 'phone'), sent('b', 'laptop')], 'phone')).toEqual(new Set(['a', 'b']));
});

it('has nothing in progress once a turn is over', () => {
  const items = [{ status: 'in_progress' }, { status: 'pending' }];
  // While streaming, the very same array comes back.
  expect(settlePlan(items, 'streaming')).toBe(items);
  expect(settlePlan(items, 'done')[0]?.status).toBe('completed');
  expect(settlePlan(items, 'stopped')[0]?.status).toBe('pending');
  expect([orbFor(assistantTurn(), {}), orbFor(null, {}), orbFor(null, { speaking: true })]).toEqual([
    'thinking',
    'idle',
    'speaking',
  ]);
});
