/*
 * Passes broken answers to the readers and checks that bad entries vanish or get defaults, while
 * an answer without its main part throws.
 */
import { expect, test } from 'vitest';
import { readLeaf, readOverview, readReview, readTopic } from './read-memory';

test('what is malformed costs nothing but itself', () => {
  const node = {
    path: 'people/dana',
    facts: [null, { text: 'Plays chess' }, {}],
    children: null,
    summary: null,
  };
  expect(readTopic({ node }).node).toMatchObject({
    name: 'dana',
    summary: '',
    count: 0,
    children: [],
    facts: [{ text: 'Plays chess' }],
  });
  // Null and 7 have no path, so one node of three is left.
  expect(readOverview({ tree: [null, node, 7] }).tree).toHaveLength(1);
  expect(readReview({ review: { id: 'r', proposals: [null, { id: 'p' }] } }).review?.proposals).toEqual([
    { id: 'p', facts: [] },
  ]);
  expect(readLeaf({ leaf: { path: 'a/b', tool: {} } }).leaf).toMatchObject({
    body: '',
    tools: [],
    tool: { review: {}, permissions: [], code: '' },
  });
  // None of these holds a tree or a node, so there is nothing to fall back on.
  for (const answer of [null, [], [null], {}]) {
    expect(() => readOverview(answer)).toThrow();
    expect(() => readTopic(answer)).toThrow();
  }
});
