// Whether two written answers say the same.

import { parseNumber, plainForm } from './parse-number';

/** Stand for a decimal point and a minus sign while everything else that is no letter goes. */
const POINT = '\uE000';
const MINUS = '\uE001';
/** Signs that calculate. Without them "x+1" and "x-1" would be the same words. */
const SIGNS = '+<=>±≤≥≠√^/';
/** Of a number or a lone letter, and neither between two of them nor in a word: "-2", "(-x)", but "x-1", "x -1", "co-operate". */
const OWN_MINUS = /(?<![\p{L}\p{M}\p{N})\]]|(?:^|\P{L})\p{L} )-(?=[\d(]|\p{L}(?![\p{L}\p{M}]))/gu;

/** What is left of a text when only its words, numbers and what they calculate count. */
export const normalizeText = (text: string): string =>
  plainForm(text)
    .toLowerCase()
    .replace(/[‘’“”"'`]/g, '')
    .replaceAll('÷', '/')
    // "x^2" and "x²" are "x2".
    .replace(/(?<=\p{L}) ?\^ ?/gu, '')
    .replace(/(\d)[.,](\d)/g, `$1${POINT}$2`)
    .replace(OWN_MINUS, MINUS)
    // Marks belong to their letters: Thai words differ by nothing else.
    .replace(new RegExp(`[^\\p{L}\\p{M}\\p{N}\\s${SIGNS}${POINT}${MINUS}]`, 'gu'), ' ')
    .replaceAll(POINT, '.')
    .replaceAll(MINUS, '-')
    .replace(/\s+/g, ' ')
    .replace(new RegExp(` ?([${SIGNS}]) ?`, 'g'), '$1')
    .trim();

const PRECISION = 1e-9;

/** Small numbers are held against each other, and not against 1: an electron's charge isn't its mass. */
export const sameNumber = (key: number, given: number) =>
  Math.abs(key - given) <=
  PRECISION * (key === 0 ? Math.max(1, Math.abs(given)) : Math.max(Math.abs(key), Math.abs(given)));

export function sameText(key: string, response: string): boolean {
  const wanted = normalizeText(key);
  if (wanted !== '' && wanted === normalizeText(response)) return true;
  const [a, b] = [parseNumber(key), parseNumber(response)];
  return a?.unit === '' && b?.unit === '' && sameNumber(a.value, b.value);
}
