/*
 * Tests the reader of growing texts mostly by comparison: however a text arrives, the result must
 * equal that of a fresh reader, or of lexing the whole text at once. Two tests build their texts
 * from random pieces, with seeds that make a failure repeatable. The others use fixed texts to
 * check object identity, late definitions, numbering, and that half-arrived markup doesn't show. A
 * reader keeps state between calls, so tests of growth reuse one reader while comparisons create a
 * new one.
 */
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test } from 'vitest';
import { definitionsIn, lexMarkdown, mergeLinks } from './lex-markdown';
import { plainText } from './plain-text';
import { prepareMarkdown } from './prepare-markdown';
import { markdownReader } from './read-markdown';
import { toBlocks } from './to-blocks';

const FIRST_SEED = Number(process.env.SEED ?? 1);
/**
 * With SEED set, just that seed runs, which replays a failure from the number in its message.
 * Otherwise the seeds count up from 1.
 */
const seeds = (count: number) =>
  Array.from({ length: process.env.SEED ? 1 : count }, (_, index) => FIRST_SEED + index);

const QUIZ = 'morvane-quiz:0f8fad5b-d9cb-469f-a165-70867728950e';

/** What tempts a reader to decide too early. */
const SCRAPS =
  `a|b c|\n|\n\n|\n\n|- |* |1. |2. |  |    |> |# |---|\`\`\`|\`\`\`js\n|~~~|¦ a ¦ b ¦\n¦---¦---¦\n|**|*|\`|\`\`|$|$$|\\[|\\]|\\(|\\)|\\$|\\begin{align}|\\end{align}| x = 
|[a]|[a]: b\n|[a](c)|[^1]|[^1]: |[^2]|<div>|<!--|-->|[x] |\n- |\n1. |\n> |\n\`\`\`\n|\n$$\n|MEDIA:/a\n|[!NOTE] |[q](${QUIZ})`
    .split('|')
    .map((scrap) => scrap.replaceAll('¦', '|'));

test('an answer in any pieces ends like one read whole, and so does one that was changed', () => {
  for (const seed of seeds(200)) {
    const random = seededRandom(seed);
    const some = () =>
      Array.from({ length: random() * 25 }, () => SCRAPS[Math.floor(random() * SCRAPS.length)]).join('');
    const text = some();
    const read = markdownReader();
    // Feeds prefixes that grow by up to eight characters, starting with the empty text. The full
    // text is left to the next read, which is no longer growing.
    for (let at = 0; at < text.length; at += Math.ceil(random() * 8)) read(text.slice(0, at), true);
    expect(read(text), `SEED=${seed}`).toEqual(markdownReader()(text));
    // Keeps a prefix of random length and adds other scraps, so the same reader must drop sections
    // it had settled.
    const changed = text.slice(0, text.length * random()) + some();
    expect(read(changed), `SEED=${seed}, changed`).toEqual(markdownReader()(changed));
  }
});

const BLOCKS = [
  'Some words with **bold** ones, $x_1$ and\na second line.',
  '## A heading',
  '- One\n- Two\n  - Within\n- Three',
  '1. One\n\n   More of it\n2. Two\n   ```js\n   a = 1\n\n   b = 2\n   ```\n3. Three',
  '* [x] Done\n* [ ] To do',
  '> Quoted\n>\n> - as well',
  '> ```\n> code\n> ```\n> and words',
  '> [!TIP]\n> A hint',
  '```\n# no heading\n\n- no list\n\n$no formula$\n```',
  '| a | b |\n|---|--:|\n| 1 | 2 |',
  'Words above\n| a | b |\n|---|--:|\n| 1 | 2 |\n| c | d |\n|---|---|',
  '> Quoted\n| a | b |\n|---|--:|\n| 1 | 2 |',
  `| # | b |\n|---|--:|\n${Array.from({ length: 70 }, (_, row) => `| ${row + 1} | ${'b'.repeat(row)} |`).join('\n')}\nno row`,
  '$$\na\n\n+ b\n$$',
  '---',
  '<div>\n- no list\n</div>',
  '    indented\n\n    code',
  'A [link][to] somewhere.',
  '[to]: https://example.com',
];

test('reading section by section changes nothing', () => {
  for (const seed of seeds(300)) {
    const random = seededRandom(seed);
    const text = Array.from({ length: 8 }, () => BLOCKS[Math.floor(random() * BLOCKS.length)]).join('\n\n');
    // The expected side skips the reader: all the markdown is lexed in one go, with its link
    // definitions gathered beforehand.
    const { md, ...prepared } = prepareMarkdown(text);
    const links = definitionsIn(md) ?? mergeLinks([]);
    const whole = toBlocks(lexMarkdown(md, links), { ...prepared, links, numbers: new Map() });
    const blocks = markdownReader()(text).blocks.map(({ block }) => block);
    expect(blocks, `SEED=${seed}`).toEqual(whole);
  }
});

test('a table right below a list item is one', () => {
  const table = '| a | b |\n|---|---|\n| 1 | 2 |';
  // The second item follows table rows directly. A "2." there starts a list, though after plain
  // words it would not.
  const { blocks } = markdownReader()(`1. One\n${table}\n2. Two\n${table}`);
  expect(blocks.map(({ block }) => block.type)).toEqual(['list', 'table', 'list', 'table']);
});

test('what has been read stays the same object while the answer goes on', () => {
  const read = markdownReader();
  const before = read('# Title\n\nFirst\n\n- One\n- Two\n\nLa', true).blocks;
  const now = read('# Title\n\nFirst\n\n- One\n- Two\n\nLast one\n\n- Three\n- Four', true).blocks;
  // The fourth block is left out because "La" has grown into "Last one".
  expect(now.slice(0, 3).every((block, index) => block === before[index])).toBe(true);
  const [, , , , list] = read(
    '# Title\n\nFirst\n\n- One\n- Two\n\nLast one\n\n- Three\n- Four more',
    true,
  ).blocks;
  const items = (block = now[4]?.block) => (block?.type === 'list' ? block.items : []);
  // Here the list itself goes on growing: "Four" becomes "Four more", yet the item before it must
  // remain the same object.
  expect(items(list?.block)[0]).toBe(items()[0]);
});

test('what comes late reaches back', () => {
  const read = markdownReader();
  const words = (text: string) =>
    read(text, true).blocks.map(({ block }) => ('tokens' in block ? plainText(block.tokens) : block.type));
  expect(words('See [here].\n\nThen $$a\n\nb')).toEqual(['See [here].', 'Then $$a', 'b']);
  // The closing signs turn "$$a" and the separate paragraph "b" into one formula, so blocks
  // already shown are replaced.
  expect(words('See [here].\n\nThen $$a\n\nb$$ c\n\n')).toEqual(['See [here].', 'Then ', 'math', 'c']);
  // A definition at the end makes a link of words in the first paragraph, so settled sections must
  // be read again when the links change.
  const { blocks } = read('See [here].\n\n[here]: https://example.com');
  expect(blocks[0]?.block).toMatchObject({ tokens: [{}, { type: 'link', href: 'https://example.com' }, {}] });
  // Not every table has what is asked for.
  expect(markdownReader()('[constructor]').blocks[0]?.block).toMatchObject({
    tokens: [{ text: '[constructor]' }],
  });
});

test('footnotes are numbered as they are met, and study items have one card each', () => {
  const link = `[**A quiz** on $x^2$](${QUIZ})`;
  const { blocks, footnotes } = markdownReader()(
    `See[^b] ${link}\n\n- ${link} again[^a]\n\n\`[x](${QUIZ})\`\n\n[^z]: lone\n[^a]: first\n[^b]: with $x^2$`,
  );
  // The list repeats the quiz link of the first paragraph and gets no second card; the link in a
  // code span gets none either. The label is plain text, with the formula as x².
  expect(blocks.map(({ cards }) => cards.map(({ label }) => label))).toEqual([['A quiz on x²'], [], []]);
  // "b" is referred to first and gets 1, although its definition stands last.
  expect(footnotes.map(({ number, tokens }) => `${number} ${plainText(tokens)}`)).toEqual([
    '1 with x²',
    '2 first',
    '3 lone',
  ]);
});

const ANSWER = `# One

Words with **bold *and* slanted** ones, \`code\`, ~~old~~ and $\\frac{a}{b}$ or \\(x + y\\), then \\[z\\] and a [link](https://example.com).

Solve $2x + 3 = 7$ and $AB \\perp CA$, then 3*x*².

Then:
- One
- [x] Two
  1. Within

| a | b |
| --- | --- |
| 1 | 2 |

\`\`\`js
a[0]
\`\`\`

\\begin{align}
a &= b
\\end{align}

Some more &mdash; or less, 10<sup>6</sup> times.

> 39 °C: 200 mg
> 40 °C: 400 mg

> Said`;

test('no word of an answer flashes up as something else', () => {
  const read = markdownReader();
  let kinds: string[] = [];
  // Reads every prefix, one character more each time, so no state in between is skipped.
  for (let length = 0; length <= ANSWER.length; length++) {
    const blocks = read(ANSWER.slice(0, length), true).blocks.map(({ block }) => block);
    const now = blocks.map(({ type }) => type);
    // Blocks may be added at the end, but one that was shown may neither vanish nor change its
    // type.
    expect(now.slice(0, kinds.length), ANSWER.slice(0, length)).toEqual(kinds);
    kinds = now;
    const shown = blocks.filter(({ type }) => type !== 'code' && type !== 'math');
    // The lazy match stops at the first double quote, which works because ANSWER contains none.
    const words = [...JSON.stringify(shown).matchAll(/"text":"(.*?)"/g)].map(([, text]) => text).join(' ');
    // A line break inside a text would fail here too, since JSON writes it with a backslash.
    expect(words).not.toMatch(/[*`$|[\\~#&]/);
    expect(JSON.stringify(blocks)).not.toContain('`');
  }
});

test('a price before code that arrives is never half a formula', () => {
  const read = markdownReader();
  const text = 'It costs $5/month, or A$8. Set `$HOME` first.';
  for (let length = 0; length <= text.length; length++) {
    // The empty prefix has no blocks, hence the default; `?? ''` then gives stringify something it
    // can turn into a string.
    const [{ block } = {}] = read(text.slice(0, length), true).blocks;
    expect(JSON.stringify(block ?? '')).not.toContain('math');
  }
});
