/*
 * Checks what prepareMarkdown makes of whole sources, comparing the markdown left over with the
 * formulas and footnotes taken out of it. The placeholders in that markdown are private
 * characters, so `shown` first rewrites them into a readable form whose number is an index into
 * `math` or `footnotes`. A table of cases covers formulas, prices, code and blank lines; a
 * separate test covers the numbering of footnotes.
 */
import { expect, test } from 'vitest';
import { prepareMarkdown } from './prepare-markdown';

/** Placeholders as they can be read: formulas in angle brackets, references to footnotes in braces. */
const shown = (text: string) =>
  text.replace(/\uE000(\d+)\uE001/g, '<$1>').replace(/\uE002(\d+)\uE003/g, '{$1}');

// Each row holds the source, the expected markdown and the expected inline formulas. An empty list
// means that no formula stayed in a line: the dollar signs were prices or code, or the formula
// became a fenced block. In "- So $$x$$ holds" the margin is two blanks, so the fence is indented
// by two to stay in its item, and " holds" follows the margin with three.
test.each([
  ['Price is $5 and $10 today.', 'Price is $5 and $10 today.', []],
  ['Let $x$ be $y^2$ or \\( z \\).', 'Let <0> be <1> or <2>.', ['x', 'y^2', 'z']],
  ['a$b$c and $x$5, $ x$, $x $, \\$x$', 'a$b$c and $x$5, $ x$, $x $, \\$x$', []],
  ['Apple ($AAPL) and Microsoft ($MSFT)', 'Apple ($AAPL) and Microsoft ($MSFT)', []],
  ['| Price ($) | Tax ($) | Total ($) |', '| Price ($) | Tax ($) | Total ($) |', []],
  ['| Price [$] | Total [$] |, 价格（$）和总计（$）', '| Price [$] | Total [$] |, 价格（$）和总计（$）', []],
  ['**$AAPL** and **$MSFT**, "$A" or "$B"', '**$AAPL** and **$MSFT**, "$A" or "$B"', []],
  ['$HOME/$USER, $n$th, $H^+$ions', '$HOME/$USER, <0>th, <1>ions', ['n', 'H^+']],
  ['$[0, 1)$ $]0;1[$ $a) x = 2$ $f(x)(2)$', '<0> <1> <2> <3>', ['[0, 1)', ']0;1[', 'a) x = 2', 'f(x)(2)']],
  ['Rooms from $80 a night (all in US$).', 'Rooms from $80 a night (all in US$).', []],
  ['$1 = 0.92 €, both in US$', '$1 = 0.92 €, both in US$', []],
  ['| Cost [$/MWh] | Price [$/kg] |', '| Cost [$/MWh] | Price [$/kg] |', []],
  ['$x^2 + C$, $A$ and $AB = CA$', '<0>, <1> and <2>', ['x^2 + C', 'A', 'AB = CA']],
  ['$AB \\perp CA$, $US$ and $RU = US$', '<0>, <1> and <2>', ['AB \\perp CA', 'US', 'RU = US']],
  ['`$x$` and $y$', '`$x$` and <0>', ['y']],
  ['``a ` $x$`` $y$', '``a ` $x$`` <0>', ['y']],
  ['A ` alone, $x$\n\nand ` another', 'A ` alone, <0>\n\nand ` another', ['x']],
  ['It costs $5/month. Set `$HOME` first.', 'It costs $5/month. Set `$HOME` first.', []],
  ['The id $$ is in `echo $$`, $x$', 'The id $$ is in `echo $$`, <0>', ['x']],
  ['Now \\$5, then $\\$5 + x$ and $`x^2`$', 'Now \\$5, then <0> and <1>', ['\\$5 + x', 'x^2']],
  [
    'So\n\\begin{align*}\na &= b \\\\\nc &= d\n\\end{align*}',
    'So\n\n```math\n\\begin{align*}\na &= b \\\\\nc &= d\n\\end{align*}\n```\n\n',
    [],
  ],
  [
    'Let f(x) = \\begin{cases} 1 \\end{cases}',
    'Let \n\n```math\nf(x) = \\begin{cases} 1 \\end{cases}\n```\n\n',
    [],
  ],
  ['$\n\\begin{gather} a \\end{gather}\n$', '\n\n```math\n\\begin{gather} a \\end{gather}\n```\n\n', []],
  ['Write \\begin{itemize} or `\\begin{align}`', 'Write \\begin{itemize} or `\\begin{align}`', []],
  ['x \\[a\\] y', 'x \n\n```math\na\n```\n\n y', []],
  ['[Offer \\[final\\] $x$.pdf](a) \\[b\\]', '[Offer \\[final\\] <0>.pdf](a) \n\n```math\nb\n```\n\n', ['x']],
  ['`$$a$$`', '`$$a$$`', []],
  ['| $$x$$ | b |', '| <0> | b |', ['x']],
  ['- So $$x$$ holds', '- So \n\n  ```math\n  x\n  ```\n\n   holds', []],
  ['- $$x$$\n- b', '- ```math\n  x\n  ```\n\n  \n- b', []],
  ['> $$\n> x\n> $$', '> \n>\n> ```math\n> x\n> ```\n>\n> ', []],
  ['Roma ($$), Ko ($$$), Eck ($$)', 'Roma ($$), Ko ($$$), Eck ($$)', []],
  ['| Roma | $$ | $$ |', '| Roma | $$ | $$ |', []],
  ['- Price: $$\n- Food: good\n- Price: $$', '- Price: $$\n- Food: good\n- Price: $$', []],
  ['**Price:** $$\n**Food:** good $$', '**Price:** $$\n**Food:** good $$', []],
  ['a\n\n\n\nb', 'a\n\nb', []],
  ['```\n$x$ [^1]\n\n\n\n$$y$$\n```\n$z$', '```\n$x$ [^1]\n\n\n\n$$y$$\n```\n<0>', ['z']],
  ['1. ```sh\necho $A/$B\n```\n2. b', '1. ```sh\n   echo $A/$B\n   ```\n2. b', []],
])('%j becomes %j', (source, md, math) => {
  const prepared = prepareMarkdown(source);
  expect(shown(prepared.md)).toBe(md);
  // Formulas are compared trimmed, so "\( z \)" gives "z".
  expect(prepared.math).toEqual(math);
});

test('footnotes stand in the order in which they are met', () => {
  const source = 'see [^1] and [^n] and [^1]\n[^1]: first\n[^z]: lone\n[^n]: second\n[^?]';
  const { md, footnotes, referenced } = prepareMarkdown(source);
  // Taking out the three definitions leaves four line breaks in a row, which shrink to two. The
  // second [^1] reuses index 0, so [^?] gets 2.
  expect(shown(md)).toBe('see {0} and {1} and {0}\n\n{2}');
  // "z" is defined before "n" but never referred to, so it comes last; "?" has no definition and
  // gets an empty text.
  expect(footnotes).toEqual([
    { id: '1', text: 'first' },
    { id: 'n', text: 'second' },
    { id: '?', text: '' },
    { id: 'z', text: 'lone' },
  ]);
  // Counts distinct references, so "z" at index 3 is the first footnote beyond them.
  expect(referenced).toBe(3);
});
