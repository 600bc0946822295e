/*
 * Checks that study links survive being written and read back, and that GraphSpec fills in, strips
 * or refuses what it is given.
 */
import { expect, test } from 'vitest';
import { eduLink, parseEduLink } from './edu-link';
import { GraphSpec } from './graph-spec';

const ID = '0f8fad5b-d9cb-469f-a165-70867728950e';

test('a study link names its kind and item', () => {
  expect(parseEduLink(` ${eduLink('quiz', ID)}\n`)).toEqual({ kind: 'quiz', id: ID });
  // In turn: an unknown kind, an id one character too long, upper-case hex digits, and no id.
  // eduLink checks nothing, so the third is built and only refused on reading.
  const wrong = [`morvane-card:${ID}`, `morvane-quiz:${ID}0`, eduLink('quiz', ID.toUpperCase()), 'quiz'];
  expect(wrong.map(parseEduLink)).toEqual(wrong.map(() => null));
});

const fn = { kind: 'fn', expr: 'x^2' };
const slider = { name: 'a_1', min: 0, max: 1, value: 2 };

test('a graph gets its version, and loses what it has no place for', () => {
  const ineq = { kind: 'ineq', expr: 'x', op: '<', label: 'below' };
  // An inequality takes a color but no label, so parsing drops the label, as it does the unknown
  // zoom.
  const { label: _, ...kept } = ineq;
  const point = { kind: 'point', x: 'a_1', y: 2 };
  expect(GraphSpec.parse({ items: [fn, ineq, point], sliders: [slider], zoom: 2 })).toEqual({
    version: 1,
    items: [fn, kept, point],
    sliders: [slider],
  });
});

// The lists of 25 items and 9 sliders are each one over the limit.
test.each([
  [{ version: 2, items: [fn] }, 'version'],
  [{ items: [] }, 'items'],
  [{ items: Array(25).fill(fn) }, 'items'],
  [{ items: [fn, { kind: 'circle' }] }, 'items.1.kind'],
  [{ items: [{ ...fn, domain: [1] }] }, 'items.0.domain'],
  [{ items: [{ kind: 'param', x: 't', y: 't' }] }, 'items.0.t'],
  [{ items: [fn], sliders: [{ ...slider, name: '_a' }] }, 'sliders.0.name'],
  [{ items: [fn], sliders: [{ ...slider, step: 0 }] }, 'sliders.0.step'],
  [{ items: [fn], sliders: Array(9).fill(slider) }, 'sliders'],
])('%j is no graph', (data, path) => {
  expect(GraphSpec.safeParse(data).error?.issues[0]?.path.join('.')).toBe(path);
});
