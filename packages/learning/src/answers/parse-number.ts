// A number as people write it: "1,5", "3/4", "6.02 × 10^23", "12 kg", "2pi".

import { compile, variablesOf } from '@ruvo/visuals/expressions/compile';
import { ExprError } from '@ruvo/visuals/expressions/expr';
import { latexToExpr, looksLikeLatex } from '@ruvo/visuals/expressions/latex-to-expr';
import { parse } from '@ruvo/visuals/expressions/parse';
import { latexToUnicode } from '@ruvo/visuals/math/latex-to-unicode';
import { plainNumbers } from './plain-numbers';

export interface NumberReading {
  value: number;
  /** What stands after it, or nothing. */
  unit: string;
}

const RAISED = /(?<=[\d)])[⁺⁻]?[⁰¹²³⁴-⁹]+/g;
/** "10^5 Pa" has nothing before it. */
const ONLY_TEN_TO = /(?<=^[+-]?)(?=10 ?\^ ?\(? ?[+-]?\d+(?![\d./]))/;
const TIMES_TEN_TO = / ?[×x*·] ?10 ?\^ ?\(? ?([+-]?\d+) ?\)?/i;
/** "1,234", and "12,50,000" in India. "0,125" is an eighth, and "6,022e23" has a decimal comma, too. */
const THOUSANDS = /^[+-]?[1-9]\d{0,2}(?:(?:,\d{3})+|(?:,\d{2})+,\d{3})(?:\.\d+)?(?!\d|e[+-]?\d)/;
/** A single point may be a decimal one. */
const POINTS_PART_THOUSANDS = /^[+-]?[1-9]\d{0,2}(?:(?:\.\d{3})+(?=,\d)|(?:\.\d{3}){2,}(?![.\d]))/;
/** "$5" is 5 dollars. */
const PRICE = /^([$€£¥₹]) ?([\d.,]+)$/;
const DECIMAL_COMMA = /^([+-]?\d*),(\d+)/;

const PLAIN = '[+-]?(?:\\d+\\.?\\d*|\\.\\d+)';
const NUMBER = new RegExp(`^(${PLAIN}(?:e[+-]?\\d+)?)(?:\\s*/\\s*(${PLAIN}))?\\s*(.*)$`, 'i');
/** Goes on as a formula. */
const NO_UNIT = /^(?:(?:pi|e)(?!\p{L})|sqrt|[(^*×·π√]|\\(?:times|cdot|pi|sqrt|frac))/iu;

/** Signs that keyboards have in its place. */
export const OTHER_DEGREES = /[º˚]/g;

/** A key may be written as a formula. Nobody answers "$H_2O$". */
export const withoutTex = (text: string) =>
  text.replace(/\$([^$]+)\$/g, (_, tex: string) => (/[\\^_]/.test(tex) ? latexToUnicode(tex) : tex));

/** What looks different and means the same gets one form. Without its sign a power would be more digits: "10²³" isn't 1023. */
export const plainForm = (text: string): string =>
  plainNumbers(withoutTex(text).replace(RAISED, '^$&'))
    .normalize('NFKC')
    .replaceAll('\u2212', '-')
    .replaceAll('⁄', '/');

export function parseNumber(text: string): NumberReading | null {
  const plain = withPoint(
    plainForm(text.replace(OTHER_DEGREES, '°'))
      .replace(/^[=≈~] ?/, '')
      .replace(/^- (?=[\d.])/, '-')
      .replace(PRICE, '$2 $1')
      .replace(ONLY_TEN_TO, '1×')
      .replace(TIMES_TEN_TO, 'e$1'),
  );
  if (plain === '') return null;
  const [, number, below, unit = ''] = NUMBER.exec(plain) ?? [];
  if (number === undefined || NO_UNIT.test(unit)) return calculated(plain);
  const value = Number(number) / (below === undefined ? 1 : Number(below));
  return Number.isFinite(value) ? { value, unit: unit.trim() } : null;
}

function withPoint(text: string): string {
  if (THOUSANDS.test(text)) return text.replace(THOUSANDS, (number) => number.replaceAll(',', ''));
  return text
    .replace(POINTS_PART_THOUSANDS, (number) => number.replaceAll('.', ''))
    .replace(DECIMAL_COMMA, '$1.$2');
}

/** A formula without variables counts as the number that it gives. */
function calculated(text: string): NumberReading | null {
  try {
    const tree = parse(looksLikeLatex(text) ? latexToExpr(text) : text);
    const value = variablesOf(tree).length === 0 ? compile(tree)() : Number.NaN;
    return Number.isFinite(value) ? { value, unit: '' } : null;
  } catch (error) {
    if (error instanceof ExprError) return null;
    throw error;
  }
}
