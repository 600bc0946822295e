/*
 * Follows visual blocks from raw text to checked data: fences are found, a text is split around
 * them, and a block's JSON becomes a graph, a chart or an error. Results of `parseVisual` are
 * matched in part, so a row names only the fields that it is about.
 */
import { expect, test } from 'vitest';
import { findFences, findVisualBlocks } from './fences';
import { parseVisual, splitGraphBlocks } from './parse-visual';

/**
 * Leaves out the positions, so these cases say nothing about `start` and `end`.
 */
const fence = (...lines: string[]) =>
  findFences(lines.join('\n')).map(({ lang, body, complete }) => [lang, body, complete]);

test('blocks are found as they are written', () => {
  // Up to three spaces may stand before a fence; with four, as in the next case, it opens nothing.
  expect(fence('   ```Graph  more words', 'a', '```')).toEqual([['graph', 'a', true]]);
  expect(fence('    ```graph', 'a', '    ```')).toEqual([]);
  // Four backticks are closed only by a line of at least four backticks and nothing else, however
  // far it is indented. The shorter run, the tildes and "````x" stay in the body.
  expect(fence('````', '```', '~~~', '````x', '', '        ````` ')).toEqual([
    ['', '```\n~~~\n````x\n', true],
  ]);
  expect(fence('```json', '```')).toEqual([['json', '', true]]);
  // Without a closing line the body runs to the end of the text, its last line break included.
  expect(fence('~~~chart', 'open', '')).toEqual([['chart', 'open\n', false]]);
  expect(fence('```')).toEqual([['', '', false]]);
  expect(findVisualBlocks('```json\n```')).toEqual([]);
});

test('a text is cut into words and blocks, and nothing gets lost', () => {
  const chart = '```chart\n{"values": [1]}\n```\n';
  // Two blocks in a row must give no empty text segment between them. A chart, too, has the
  // segment type "graph"; `parsed.kind` tells them apart.
  const segments = splitGraphBlocks(`one\n${chart}${chart}two`);
  expect(segments.map(({ type }) => type)).toEqual(['text', 'graph', 'graph', 'text']);
  expect(segments[1]).toMatchObject({ lang: 'chart', parsed: { ok: true, kind: 'chart' } });
});

const items = (...list: unknown[]) => JSON.stringify({ items: list });
const fn = (expr: string) => ({ kind: 'fn', expr });

// The content can outweigh the word on the fence: a "graph" block with labels and series, or of
// type "pie", is a chart. Items in a "chart" block are an error. Errors name the place by its
// path, counted from 0.
test.each<[string, string, object]>([
  ['graph', '{"labels": ["a"], "series": [{"values": [1]}]}', { ok: true, kind: 'chart' }],
  ['graph', items(fn('f(x) = x^2')), { ok: true, kind: 'graph', warnings: [] }],
  [
    'chart',
    items(fn('x')),
    { kind: 'chart', error: 'This chart needs labels and series (or rows of label and value).' },
  ],
  [
    'graph',
    '{"type": "pie", "values": [0]}',
    { kind: 'chart', error: 'series[0].values: a pie needs at least one value above 0' },
  ],
  [
    'graph',
    items(fn('x'), fn('x'), { kind: 'circle' }),
    { kind: 'graph', error: expect.stringContaining('items[2]: unknown kind') },
  ],
  ['graph', items({}), { error: expect.stringContaining('items[0]: unknown kind') }],
  ['graph', items(fn('a*x')), { error: 'items[0].expr: “a” is neither a variable nor a function here.' }],
  ['graph', items({ kind: 'point', x: 1, y: 'x' }), { error: expect.stringContaining('items[0].y: ') }],
  ['graph', items({ kind: 'polar', r: 'r(theta) = 1 + cos(theta)' }), { ok: true }],
  [
    'graph',
    '{"items": [{"kind": "fn", "expr": "x"}], "x": [1, 1]}',
    { error: 'x: the range must go from low to high.' },
  ],
  ['graph', '{"items"', { error: expect.stringContaining('The graph data is not valid JSON') }],
])('a "%s" block with %s', (lang, body, expected) => {
  expect(parseVisual(lang, body)).toMatchObject(expected);
});

test('sliders are checked, and may begin outside their range', () => {
  // Each slider is valid by default, from 0 to 10 at 5, and `more` overrides single fields. Names
  // follow the order: s0, s1.
  const sliders = (...list: object[]) =>
    parseVisual(
      'graph',
      JSON.stringify({
        items: [fn('x')],
        sliders: list.map((more, i) => ({ name: `s${i}`, min: 0, max: 10, value: 5, ...more })),
      }),
    );
  // 11 lies above the maximum of 10, which only warns.
  expect(sliders({ value: 11 })).toMatchObject({ warnings: ['slider s0: value is outside min..max.'] });
  // A `max` of 0 equals `min`, and an empty range is an error, even next to a slider that only
  // warns.
  expect(sliders({ value: 11 }, { max: 0 })).toMatchObject({
    error: 'slider s1: min must be less than max.',
  });
});
