/*
 * Holds the rules for answers, and the words and figures around them, to literal values. The
 * functions are pure, so the cases need no setup beyond short ids and one fixed start time. The
 * shuffled orders follow from a question's id and choices alone, so a change to the hash or the
 * shuffle shows here.
 */
import { expect, test } from 'vitest';
import {
  canSubmit,
  initialResponse,
  move,
  type Response,
  shuffledIds,
  toggleMulti,
  toWire,
} from './question-rules';
import { formatClock, headline, secondsLeft, topicRows } from './score-words';

const choicesOf = (ids: string) => [...ids].map((id) => ({ id, md: id }));

test('an order question begins alike everywhere, and never solved', () => {
  const start = (id: string, ids: string) =>
    shuffledIds({ id, kind: 'order', choices: choicesOf(ids) }).join('');
  expect([start('q1', 'abcd'), start('q2', 'abcd'), start('q3', 'abc'), start('', 'abcd')]).toEqual([
    'bcda',
    'abdc',
    'acb',
    'dacb',
  ]);
  // Two choices have one other order: either the shuffle swaps them, or the list comes out as
  // stored and is rotated.
  expect([start('any', 'ab'), start('any', 'a'), start('any', '')]).toEqual(['ba', 'a', '']);
});

test('only an answer can be sent', () => {
  const can = (kind: 'fill' | 'order' | 'numeric' | 'truefalse' | 'multi', response: Response) =>
    canSubmit({ id: 'q', kind, choices: choicesOf('abc') }, response);
  // False and 0 are answers; what counts as none is null or undefined, not a falsy value.
  expect([
    can('truefalse', false),
    can('numeric', '1/2'),
    can('numeric', '۷'),
    can('numeric', '½'),
    can('numeric', 0),
    can('order', ['c', 'b', 'a']),
  ]).toEqual(Array(6).fill(true));
  expect([
    can('fill', '  '),
    can('numeric', 'abc'),
    can('order', ['a']),
    can('multi', []),
    can('fill', null),
  ]).toEqual(Array(5).fill(false));
  expect(initialResponse({ id: 'q', kind: 'truefalse' })).toBeNull();
});

test.each<[string, Response]>([
  [' 1,234.5 ', 1234.5],
  ['1,5', '1,5'],
  ['0,125', '0,125'],
  ['3,142', '3,142'],
  ['1,234,567', 1_234_567],
  ['.5', 0.5],
  ['5.', 5],
  ['2e3', 2000],
  ['3 m', '3 m'],
  ['1/2', '1/2'],
  ['۱۲٫۵', 12.5],
  ['٣ م', '3 م'],
])('the number %j travels as %j', (typed, sent) => {
  expect(toWire({ id: 'q', kind: 'numeric' }, typed)).toBe(sent);
});

test('lists change without losing their order', () => {
  expect(toggleMulti(toggleMulti(['b'], 'a'), 'b')).toEqual(['a']);
  // The target 2 lies just past a list of two, so an unchanged copy comes back.
  expect([move(['a', 'b', 'c'], 0, 2), move(['a', 'b'], 0, -1), move(['a', 'b'], 1, 2)]).toEqual([
    ['b', 'c', 'a'],
    ['a', 'b'],
    ['a', 'b'],
  ]);
});

test('time and topics', () => {
  expect([0, 59.9, 600, 3600, 36_000, -5].map(formatClock)).toEqual([
    '00:00',
    '00:59',
    '10:00',
    '1:00:00',
    '10:00:00',
    '00:00',
  ]);
  const start = '2026-03-04T12:00:00Z';
  const after = (seconds: number, limit?: number) =>
    secondsLeft(start, limit, Date.parse(start) + seconds * 1000);
  // With 599.5 seconds left the clock still shows 600, with 0.4 it shows 0. A limit of 0 counts as
  // none.
  expect([after(0.5, 600), after(599.6, 600), after(9999, 600), after(1, 0), after(1)]).toEqual([
    600,
    0,
    0,
    null,
    null,
  ]);
  // b and c sit exactly on their thresholds; a ties with c at 0.6 and goes first by name; a
  // maximum of 0 counts as a share of 0.
  const rows = topicRows({
    b: { score: 0.85, max: 1 },
    c: { score: 0.6, max: 1 },
    a: { score: 3, max: 5 },
    none: { score: 0, max: 0 },
  });
  expect(rows.map(({ topic, status }) => `${topic} ${status}`)).toEqual([
    'none needs_work',
    'a getting_there',
    'c getting_there',
    'b mastered',
  ]);
  expect([0.9, 0.75, 0.5, 0.49].map(headline)[1]).toBe('Great work.');
});
