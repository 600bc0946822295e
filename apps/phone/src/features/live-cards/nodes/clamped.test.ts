/*
 * Checks what a compact card leaves out, from the plain clamp of a list through the window of
 * steps and the table's corner to whether a card opens at all. The cases sit on both sides of each
 * limit, so a changed limit shows up here first.
 */
import type { CardNode, CardSpec, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { StepStatus } from '@ruvo/protocol/live-cards/ui-words';
import { expect, test } from 'vitest';
import { hasMore } from '#/features/live-cards/card/has-more';
import { clampItems } from './clamp-items';
import { stepsInSight } from './steps-in-sight';
import { tablePreview } from './table-preview';

/**
 * Counts from zero, so many(3) is [0, 1, 2] and a slice can be told by its values.
 */
const many = (count: number) => Array.from({ length: count }, (_, index) => index);

test('a compact card leaves out two items at least', () => {
  // Five is one over the limit of four and still stays whole, since a line saying that one is left
  // out would take the place of that one.
  expect(clampItems(many(5), true)).toEqual({ shown: many(5), rest: 0 });
  expect(clampItems(many(6), true)).toEqual({ shown: many(4), rest: 2 });
  expect(clampItems(many(6), false)).toEqual({ shown: many(6), rest: 0 });
});

/**
 * Labels count from one, so joined labels such as "4567" read as the places of the steps.
 */
const steps = (...statuses: StepStatus[]): NodeOf<'progress'>['steps'] =>
  statuses.map((status, index) => ({ label: String(index + 1), status }));

// In the first case the running step has index 5 and 3 are left out, so the window starts at min(5
// - 1, 3) = 3 and ends with the list. In the second it starts at min(4 - 1, 6) = 3, one step
// before the running one. With none running the index is -1, and the window stays at the start.
test.each([
  ['the sixth of seven', steps('done', 'done', 'done', 'done', 'done', 'running', 'pending'), '4567'],
  [
    'the fifth of ten',
    steps('done', 'done', 'done', 'done', 'running', ...many(5).map(() => 'pending' as const)),
    '4567',
  ],
  ['the fourth', steps('done', 'done', 'done', 'running', 'pending', 'pending'), '1234'],
  ['none', steps('done', 'done', 'done', 'done', 'done', 'done'), '1234'],
])('the step that runs is in sight: %s', (_, all, labels) => {
  const { first, shown, rest } = stepsInSight(all, true);
  expect(shown.map(({ label }) => label).join('')).toBe(labels);
  // `first` has to point into the whole list, as Progress numbers the steps by it.
  expect(shown[0]).toBe(all[first]);
  expect(rest).toBe(all.length - 4);
});

test('a table shows its upper left, and opens for the rest', () => {
  expect(tablePreview(['a', 'b', 'c'], many(5))).toEqual({ cols: 3, rows: many(5), overflow: false });
  expect(tablePreview(['a', 'b', 'c', 'd'], many(2))).toMatchObject({ cols: 3, overflow: true });
  expect(tablePreview(['a'], many(6))).toMatchObject({ rows: many(5), overflow: true });
});

test('a card opens for whatever it leaves out, however deep that is', () => {
  const card = (node: CardNode) => ({ body: [{ type: 'section', children: [node] }] }) as unknown as CardSpec;
  const list = (count: number): CardNode => ({ type: 'list', items: many(count).map(String) });
  expect([5, 6].map((count) => hasMore(card(list(count))))).toEqual([false, true]);
  // Far over the preview's 5 rows, yet no reason for the card to open: a table has a sheet of its
  // own.
  const table: CardNode = { type: 'table', columns: ['a'], rows: many(50).map(() => ['b']) };
  expect(hasMore(card(table))).toBe(false);
});
