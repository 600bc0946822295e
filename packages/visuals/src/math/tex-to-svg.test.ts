import { expect, test } from 'vitest';
import { texToSvg } from './tex-to-svg';

const inline = { display: false, fontSize: 16 };
const xmlOf = (tex: string) => texToSvg(tex, inline)?.xml;

test('a formula stands alone, in its size and colour', () => {
  const small = texToSvg('\\frac{a}{b}', inline);
  const large = texToSvg('\\frac{a}{b}', { display: false, fontSize: 32, color: '#123456' });
  expect(small?.xml).toMatch(/^<svg (?!.*(?: width="[\d.]+ex"|<use)).*currentColor/);
  expect(large?.xml).not.toContain('currentColor');
  expect(large?.width).toBeCloseTo(2 * (small?.width ?? 0));
  // A fraction reaches below the line, but not with most of its height.
  expect(small?.descent).toBeGreaterThan(2);
  expect(small?.descent).toBeLessThan((small?.height ?? 0) / 2);
  expect(texToSvg('\\frac{a}{b}', { display: true, fontSize: 16 })?.height).toBeGreaterThan(
    small?.height ?? 0,
  );
});

test('what a formula defines ends with it', () => {
  const undefinedFoo = xmlOf('\\foo');
  for (const definition of [
    '\\def\\foo{x}',
    '\\newcommand\\foo{x}',
    '\\let\\foo=x',
    '\\DeclareMathOperator\\foo{x}',
    '\\DeclarePairedDelimiter\\foo(){}',
  ]) {
    expect(xmlOf(`${definition} \\foo y`)).toBeDefined();
    // Another text, so that the remembered one isn't asked.
    expect(xmlOf(`${'{}'}\\foo`)?.match(/<path/g)).toEqual(undefinedFoo?.match(/<path/g));
    expect(xmlOf(`\\foo ${definition.length}`)).toContain('mtext');
  }
  expect(xmlOf('\\label{a} x')).toBeDefined();
  expect(xmlOf('\\label{a} y')).toBeDefined();
  expect(xmlOf('\\definecolor{brand}{rgb}{1,0,0} \\color{brand} x')).toContain('#ff0000');
  expect(xmlOf('\\color{brand} x')).not.toContain('#ff0000');
});

test.each([
  ['an open brace', '\\frac{a'],
  ['a command that loads files', '\\require{bussproofs}\\begin{prooftree}'],
  ['endless macros', '\\def\\a{x\\a}\\a'],
  [
    'one that swells',
    '\\def\\a{xxxxxxxxxx}\\def\\b{\\a\\a\\a\\a\\a\\a\\a\\a\\a}\\b\\b\\b\\b\\b\\b\\b\\b\\b\\b\\b\\b',
  ],
  ['more than fits on any screen', 'a+'.repeat(800)],
])('%s is no picture', (_, tex) => {
  expect(texToSvg(tex, inline)).toBeNull();
});

test('equations have numbers, and words of other alphabets stay whole', () => {
  expect(xmlOf('a \\tag{1}')).toBeDefined();
  expect(xmlOf('\\text{السرعة} = v')).toContain('>السرعة<');
});
