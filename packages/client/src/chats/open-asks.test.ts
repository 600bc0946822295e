/*
 * Pins down how OpenAsks treats its state: `map` is replaced and not mutated, a settled id stays
 * out, and the memory of settled ids has a limit. Each test gets a fresh instance, so ids settled
 * in one can't affect the next.
 */
import { beforeEach, expect, test } from 'vitest';
import { OpenAsks } from './open-asks';

let asks: OpenAsks;
beforeEach(() => void (asks = new OpenAsks()));

test('a change makes a new map, and leaves the old one as it was', () => {
  expect(asks.add('a', 'q1', { text: 'first' })).toBe(true);
  const before = asks.map;
  // The id is already in the map, so the map keeps its identity, yet the newer text is stored.
  expect(asks.add('a', 'q1', { text: 'second' })).toBe(false);
  expect(asks.map).toBe(before);
  expect(asks.asksOf('a')).toEqual([{ request_id: 'q1', session_id: 'a', text: 'second' }]);
  asks.add('a', 'q2');
  asks.settle('a', 'q1');
  expect(before.get('a')).toEqual(new Set(['q1']));
  expect(asks.map.get('a')).toEqual(new Set(['q2']));
  expect(asks.size).toBe(1);
  asks.settle('a', 'q2');
  expect(asks.map.has('a')).toBe(false);
});

test('a settled question never comes back', () => {
  expect(asks.settle('a', 'late')).toBe(false);
  expect(asks.add('a', 'late', {})).toBe(false);
  expect(asks.asksOf('a')).toEqual([]);
  asks.add('a', 'gone');
  const open = { request_id: 'q', session_id: 'b' };
  expect(asks.seed([{ request_id: 'late', session_id: 'a' }, open])).toEqual([open]);
  expect([...asks.map]).toEqual([['b', new Set(['q'])]]);
});

test('the last 500 settled questions are remembered', () => {
  // Settles 501 ids, so q500 pushes out q0 and leaves q1 as the oldest one remembered.
  for (let ask = 0; ask <= 500; ask++) asks.settle('a', `q${ask}`);
  expect(asks.add('a', 'q0')).toBe(true);
  expect(asks.add('a', 'q1')).toBe(false);
});
