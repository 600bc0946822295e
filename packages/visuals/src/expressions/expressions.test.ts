/*
 * Runs whole formulas through `readFormula` or `tryCompile`, so TeX rewriting, tokens, parsing and
 * compiled closures are checked together. Expected numbers come straight from `Math`, and expected
 * errors are compared as full sentences. Some tests call `parse` and `compile` directly, because
 * `readFormula` would throw on their unlisted names before there is a value or a tree to look at.
 */
import { expect, test } from 'vitest';
import { compile, variablesOf } from './compile';
import { latexToExpr, looksLikeLatex } from './latex-to-expr';
import { parse } from './parse';
import { readFormula, tryCompile } from './read-formula';

/**
 * Between 0 and 4, so roots and logarithms are finite while "|x - 4|" has to flip a sign: 4 - 1.7
 * = 2.3.
 */
const X = 1.7;
const value = (formula: string, names: string[] = ['x', 'y', 'theta', 'amp']) =>
  readFormula(formula, names)({ x: X, y: 3, theta: 0.5, amp: 2 });

test.each<[string, number]>([
  ['2x^2 - 1', 2 * X * X - 1],
  ['-x^2', -X * X],
  ['2^-x', 2 ** -X],
  ['2^3^2', 512],
  ['1/2x', X / 2],
  ['(x+1)(x-1)', X * X - 1],
  ['3xy', 9 * X],
  ['amp x', 2 * X],
  ['sin 2x cos x', Math.sin(2 * X) * Math.cos(X)],
  ['xsin(x)', X * Math.sin(X)],
  ['sinhx'.repeat(30), Math.sinh(X) ** 30],
  ['sin^2 x + cos^2 x', 1],
  ['sin2x + ln2', Math.sin(2 * X) + Math.log(2)],
  ['sin^-1(0.5)', Math.asin(0.5)],
  ['sin(x)^2', Math.sin(X) ** 2],
  ['sin x^2', Math.sin(X * X)],
  ['ln x/2', Math.log(X) / 2],
  ['|x - 4| + 2|y|', 4 - X + 6],
  ['||x| - 4|', 4 - X],
  ['x² + x¹⁰', X ** 2 + X ** 10],
  ['√x · π', Math.sqrt(X) * Math.PI],
  ['2e', 2 * Math.E],
  ['2e3', 2000],
  ['(-8)^(1/3)', -2],
  ['(-8)^(2/3)', 4],
  ['5! / 3!', 20],
  ['log(100) + log_2(8) + log(8, 2)', 8],
  ['max(1, x, 3) + mod(-1, 3) + pow(2, 3)', 13],
  ['sin(90°) + 50%', 1.5],
  ['cos(θ)', Math.cos(0.5)],
  ['\\frac{x+1}{2}\\cdot\\sin\\left(\\theta\\right)', ((X + 1) / 2) * Math.sin(0.5)],
  ['\\sqrt[3]{x}^{2}', Math.cbrt(X) ** 2],
  ['\\log_{2}{8} + \\frac12', 3.5],
  ['2\\pi r', Number.NaN],
])('%s', (formula, expected) => {
  // The row ending in "r" goes around the name check. Called without variables, `r` reads as NaN,
  // and so does the product.
  const result = formula.endsWith('r') ? compile(parse(latexToExpr(formula)))() : value(formula);
  if (Number.isNaN(expected)) expect(result).toBeNaN();
  else expect(result).toBeCloseTo(expected, 9);
});

// The 1500 minus signs stay under the length limit of 2000, so it is the nesting limit that
// refuses them. The "\," makes the braces count as TeX.
test.each<[string, string]>([
  ['', 'The formula is empty.'],
  ['2 +', 'Something is missing at the end.'],
  ['2 + * 3', '“*” doesn’t fit here.'],
  ['(x + 1', 'The “(” is never closed.'],
  ['x + b', '“b” is neither a variable nor a function here.'],
  ['constructor(1)', '“constructor” is neither a variable nor a function here.'],
  ['sin', 'Something is missing at the end.'],
  ['mod(1)', '“mod” takes 2 values.'],
  ['('.repeat(500), 'This formula is too deeply nested.'],
  ['-'.repeat(1500), 'This formula is too deeply nested.'],
  [`\\,${'{'.repeat(150)}`, 'This formula is too deeply nested.'],
  ['x'.repeat(3000), 'This formula is too long.'],
])('%# says what is wrong', (formula, error) => {
  expect(tryCompile(formula, ['x'])).toEqual({ ok: false, error });
});

test('variables are listed once, without constants', () => {
  // Names come in the order of first use; "pi" and "e" are already numbers in the tree.
  expect(variablesOf(parse('a x^2 + b x + pi e'))).toEqual(['a', 'x', 'b']);
  expect(variablesOf(parse('speed * x1'))).toEqual(['speed', 'x1']);
});

test('variables win over constants and functions of the same name', () => {
  // 5 · 3 + 2 · 7 = 29. Read as the function, "max" would miss its argument.
  expect(readFormula('e x + 2max', ['x', 'e', 'max'])({ x: 3, e: 5, max: 7 })).toBe(29);
});

test('outside its domain a formula has no finite value, and never throws', () => {
  for (const formula of ['1/0', 'sqrt(-1)', 'ln(0)', '(-1)!', '0.5!', 'hasOwnProperty']) {
    // "hasOwnProperty" is read as a variable. The inherited method found on `{}` is not a number,
    // so the value is NaN.
    expect(Number.isFinite(compile(parse(formula))({}))).toBe(false);
  }
});

test('TeX is told from plain text', () => {
  expect(['\\frac12', 'x^{2}', 'a\\,b'].every(looksLikeLatex)).toBe(true);
  expect(['x^2', '{1, 2}', 'a/b'].some(looksLikeLatex)).toBe(false);
});
