/*
 * Pins down what formulas come out as, both in runs, where the helper marks scripts with signs and
 * angle brackets, and as one string. Unfinished sources, such as an open brace or a lone "^", must
 * still give a result.
 */
import { expect, test } from 'vitest';
import { latexRuns, latexToUnicode } from './latex-to-unicode';

/** Runs as one text: raised ones after "^", lowered ones after "_". */
const shown = (tex: string) =>
  latexRuns(tex)
    .map(({ text, script }) => (script ? `${script === 'sup' ? '^' : '_'}<${text}>` : text))
    .join('');

test.each([
  ['x^2', 'x²'],
  ['x^{10}', 'x¹⁰'],
  ['x^{-1}', 'x⁻¹'],
  ['x_{ij}', 'xᵢⱼ'],
  ['x_{i,j}', 'x_<i,j>'],
  ['e^{i\\pi}', 'e^<iπ>'],
  ['x^{a_{b}}', 'x^<ab>'],
  ['\\frac{1}{2}', '½'],
  ['\\frac{3}{7}', '3⁄7'],
  ['\\frac{a+b}{2}', '(a+b)⁄2'],
  ['\\frac{\\sqrt{2}}{x^2}', '√2⁄x²'],
  ['\\sqrt{x+1}', '√(x+1)'],
  ['\\sqrt[3]{x}', '∛x'],
  ['\\sqrt[n]{x}', 'ⁿ√x'],
  ['\\sqrt[n', 'ⁿ√'],
  ['\\mathbb{R}^n', 'ℝⁿ'],
  ['\\binom{n}{k}', 'C(n, k)'],
  ['2\\sin(x)', '2 sin (x)'],
  ['\\int_0^1 x\\,dx', '∫₀¹ x dx'],
  ['\\lim_{x \\to 0}', 'lim _<x → 0>'],
  ['a \\\\ b', 'a; b'],
  ['\\left.\\vec{v}\\right|', 'v\u20D7|'],
  ['\\begin{pmatrix} a & b\\end{pmatrix}', 'a b'],
  ['\\ce{2H2 + O2 -> 2H2O}', '2H₂ + O₂ → 2H₂O'],
  ['\\ce{SO4^2-}', 'SO₄²⁻'],
  ['\\ce{[Cu(NH3)4]^2+}', '[Cu(NH₃)₄]²⁺'],
  ['\\ce{Na+ + Cl-}', 'Na⁺ + Cl⁻'],
  ['\\foo x', 'foo x'],
  ['a \\quad b', 'a   b'],
  ['a\\quad b', 'a b'],
  ['a^', 'a'],
  ['{a\\', 'a'],
])('%s reads %s', (tex, text) => {
  expect(shown(tex)).toBe(text);
});

// The two forms differ: runs drop an empty script, so "a^" is just "a" there but "a^()" here, and
// only here does the inner script keep its sign.
test('as one text, what has no form of its own gets its sign', () => {
  expect(['x^{q}', 'e^{i\\pi}', 'x^{a_{b}}', 'a^'].map(latexToUnicode)).toEqual([
    'x^q',
    'e^(iπ)',
    'x^(a_b)',
    'a^()',
  ]);
});

test('groups within groups cost no more than a moment', () => {
  const begun = performance.now();
  for (const tex of ['^{', '\\frac{', '\\sqrt[', '{']) latexRuns(tex.repeat(100_000));
  // 1,980 characters stay just under the limit of convert, so these groups are really read, unlike
  // the far longer sources above.
  latexRuns('^{'.repeat(990));
  expect(performance.now() - begun).toBeLessThan(3000);
});
