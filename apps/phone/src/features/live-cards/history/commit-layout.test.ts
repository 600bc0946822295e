/*
 * Pins down the exact paths, dots and sizes that commitLayout returns, without drawing anything.
 */
import type { CardCommit } from '@ruvo/protocol/live-cards/card-spec';
import { expect, test } from 'vitest';
import { commitLayout } from './commit-layout';

/**
 * Lanes stand at x 9 and 23, and rows at y 14, 42, 70 and so on.
 */
const SIZES = { rowH: 28, laneW: 14, pad: 9 };

/**
 * The id doubles as the message. Parents stay undefined unless given.
 */
const commit = (id: string, branch: number, parents?: string[], pending?: unknown): CardCommit => ({
  id,
  branch,
  message: id,
  parents,
  pending,
});
const layout = (...commits: CardCommit[]) => commitLayout(commits, SIZES);

test('a branch leaves its parent at once, and comes back just above the commit that merges it', () => {
  const { edges, dots, width, height } = layout(
    commit('a', 0),
    commit('b', 1, ['a']),
    commit('c', 0, ['a']),
    commit('d', 0, ['c', 'b'], true),
    commit('e', 1, ['b', 'left out']),
  );
  // Edges come in the order of the children, then of their parents. The unknown parent of the last
  // commit yields none.
  expect(edges).toEqual([
    { d: 'M9 14C9 28 23 28 23 42V42', lane: 1, dashed: false },
    { d: 'M9 14V70', lane: 0, dashed: false },
    { d: 'M9 70V98', lane: 0, dashed: true },
    { d: 'M23 42V70C23 84 9 84 9 98', lane: 1, dashed: true },
    { d: 'M23 42V126', lane: 1, dashed: false },
  ]);
  expect(dots[3]).toEqual({ id: 'd', x: 9, y: 98, lane: 0, pending: true, message: 'd' });
  // Two lanes make 2 × 9 + 14 = 32, five rows 5 × 28 = 140.
  expect([width, height]).toEqual([32, 140]);
});

test('paths have one decimal at most, and lead to the later of two commits with one id', () => {
  const { edges } = commitLayout([commit('a', 0), commit('a', 0), commit('b', 1, ['a'])], {
    ...SIZES,
    rowH: 33,
    laneW: 14.26,
  });
  // The second commit stands at 33 + 16.5 = 49.5, and 9 + 14.26 is rounded to 23.3.
  expect(edges[0]?.d).toBe('M9 49.5C9 66 23.3 66 23.3 82.5V82.5');
});

// Empty lanes before the last one take up room too.
test.each([
  [0, 18],
  [1, 32],
  [3, 60],
])('with a last lane of %i it is %i points wide', (branch, width) => {
  expect(layout(commit('a', branch)).width).toBe(width);
});

test('a history without commits has room for one lane', () => {
  expect(layout()).toEqual({ dots: [], edges: [], lanes: 1, width: 18, height: 0 });
});
