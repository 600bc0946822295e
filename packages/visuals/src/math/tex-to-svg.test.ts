/*
 * Checks what texToSvg makes of a formula by drawing real ones and searching the SVG text, or by
 * comparing sizes. A formula that can't or mustn't be drawn gives null. Drawn ones are remembered
 * by their text and display mode for as long as the module lives, so the tests share that memory.
 * A test that needs a fresh drawing must therefore use a text that hasn't been drawn before.
 */
import { expect, test } from 'vitest';
import { texToSvg } from './tex-to-svg';

const inline = { display: false, fontSize: 16 };
/**
 * Undefined where texToSvg gives null, so toBeDefined below means that the formula was drawn.
 */
const xmlOf = (tex: string) => texToSvg(tex, inline)?.xml;

test('a formula stands alone, in its size and colour', () => {
  const small = texToSvg('\\frac{a}{b}', inline);
  const large = texToSvg('\\frac{a}{b}', { display: false, fontSize: 32, color: '#123456' });
  // The lookahead refuses a width in ex and any "<use", which would point to shapes kept
  // elsewhere. Without a colour, currentColor has to remain.
  expect(small?.xml).toMatch(/^<svg (?!.*(?: width="[\d.]+ex"|<use)).*currentColor/);
  expect(large?.xml).not.toContain('currentColor');
  expect(large?.width).toBeCloseTo(2 * (small?.width ?? 0));
  // A fraction reaches below the line, but not with most of its height.
  expect(small?.descent).toBeGreaterThan(2);
  expect(small?.descent).toBeLessThan((small?.height ?? 0) / 2);
  // Display mode sets the parts of a fraction larger at the same font size.
  expect(texToSvg('\\frac{a}{b}', { display: true, fontSize: 16 })?.height).toBeGreaterThan(
    small?.height ?? 0,
  );
});

test('what a formula defines ends with it', () => {
  // An unknown command is drawn as its own name, which is the picture to expect again once a
  // definition is gone.
  const undefinedFoo = xmlOf('\\foo');
  for (const definition of [
    '\\def\\foo{x}',
    '\\newcommand\\foo{x}',
    '\\let\\foo=x',
    '\\DeclareMathOperator\\foo{x}',
    '\\DeclarePairedDelimiter\\foo(){}',
  ]) {
    // The definition has to work within its own formula before its absence from the next one
    // proves anything.
    expect(xmlOf(`${definition} \\foo y`)).toBeDefined();
    // Another text, so that the remembered one isn't asked.
    expect(xmlOf(`${'{}'}\\foo`)?.match(/<path/g)).toEqual(undefinedFoo?.match(/<path/g));
    // The length differs for each definition, 11 for the first and 18 for the second, so each
    // round asks for a text not yet remembered.
    expect(xmlOf(`\\foo ${definition.length}`)).toContain('mtext');
  }
  expect(xmlOf('\\label{a} x')).toBeDefined();
  // The same label twice would be an error if the first formula's labels lived on.
  expect(xmlOf('\\label{a} y')).toBeDefined();
  expect(xmlOf('\\definecolor{brand}{rgb}{1,0,0} \\color{brand} x')).toContain('#ff0000');
  expect(xmlOf('\\color{brand} x')).not.toContain('#ff0000');
});

// The rows fail in different ways: some make the typesetter throw, 'a+' 800 times is 1600
// characters where 1500 are allowed, the 9000em ones exceed the limits of size, and the last two
// leave a colour that is neither a word, a hex value nor plain rgb numbers.
test.each([
  ['an open brace', '\\frac{a'],
  ['a command that loads files', '\\require{bussproofs}\\begin{prooftree}'],
  ['endless macros', '\\def\\a{x\\a}\\a'],
  [
    'one that swells',
    '\\def\\a{xxxxxxxxxx}\\def\\b{\\a\\a\\a\\a\\a\\a\\a\\a\\a}\\b\\b\\b\\b\\b\\b\\b\\b\\b\\b\\b\\b',
  ],
  ['more than fits on any screen', 'a+'.repeat(800)],
  ['one that is wide for nothing', 'x\\hspace{9000em}y'],
  ['one that is tall for nothing', '\\phantom{\\rule{1em}{9000em}}x'],
  ['a colour that would be loaded', '\\color{url(https://example.com/a)}{x}'],
  ['one that hides it', '\\color{u\\72 l(https://example.com/a)}{x}'],
])('%s is no picture', (_, tex) => {
  expect(texToSvg(tex, inline)).toBeNull();
});

test('a formula brings no styles of its own', () => {
  const styled = xmlOf(
    '\\bbox[transform:scale(9),1px]{x}\\mmlToken{mi}[style="cursor:url(https://example.com)"]{x}',
  );
  // The formula is still drawn: its styles are dropped, rather than the whole picture refused.
  expect(styled).toBeDefined();
  expect(styled).not.toContain('style=');
  expect(xmlOf('\\color{rgb(10, 20, 30)}{x}\\color{#fff}{x}')).toBeDefined();
});

test('equations have numbers, and words of other alphabets stay whole', () => {
  expect(xmlOf('a \\tag{1}')).toBeDefined();
  // The word has to stand in one text element, as its letters join only when they are set
  // together.
  expect(xmlOf('\\text{السرعة} = v')).toContain('>السرعة<');
});

test('tables have their lines, and frames that are no black boxes', () => {
  // In the columns "|" asks for a solid line and ":" for a dashed one, so one table shows the
  // frame and both kinds.
  const table = xmlOf('\\begin{array}{|c:c|}\\hline p & q \\\\ \\hline 1 & 0 \\\\ \\hline\\end{array}');
  const look = 'fill="none" stroke-width="70"';
  expect(table).toMatch(new RegExp(`<rect [^>]*${look}`));
  expect(table).toMatch(new RegExp(`<line [^>]*${look} x1`));
  expect(table).toMatch(new RegExp(`<line [^>]*${look} stroke-dasharray="140"`));
  expect(xmlOf('\\enclose{longdiv}{125}')).toContain('stroke-width="67"');
});

test.each([
  ['x = 5% \\cdot y', 'x = 5\\% \\cdot y'],
  ['5 % + 5\\,%', '5 \\% + 5\\,\\%'],
  ['(1-a)%', '(1-a)\\%'],
  ['\\bm{v}', '\\boldsymbol{v}'],
  ['5€ + \\text{6 ₹}', '5\\text{€} + \\text{6 ₹}'],
])('%s is read as people mean it', (written, meant) => {
  // The two texts are remembered apart, so both are really typeset and their drawings compared.
  expect(xmlOf(written)).toBe(xmlOf(meant));
});

// The number is how many lines have to show. A "\\" at the very end adds none, and the two rows of
// the cases count with the line below them, which makes three. In the last row "%" does start a
// comment, and it must not swallow the end of the environment put around the formula.
test.each([
  ['a \\\\ b', 2],
  ['a &= b \\\\ c &= d \\\\', 2],
  ['f = \\begin{cases} a & b \\\\ c & d \\end{cases} \\\\ g', 3],
  ['\\begin{multline} a \\\\ b \\end{multline}', 2],
  ['\\begin{equation} a \\\\ b \\end{equation}', 2],
  ['a \\\\ b % so far', 2],
])('the lines of a formula stand below each other: %s', (tex, lines) => {
  const formula = texToSvg(tex, { display: true, fontSize: 20 });
  // Two lines at 20 points must be higher than 40, and the limit on width fails if they stand side
  // by side or spread over a page.
  expect(formula?.height).toBeGreaterThan(lines * 20);
  expect(formula?.width).toBeLessThan(120);
});
