// Whether two written answers say the same.

import { parseNumber } from './parse-number';

/** Stand for a decimal point and a minus sign while everything else that is no letter goes. */
const POINT = '\uE000';
const MINUS = '\uE001';

/** What is left of a text when only its words and numbers count. */
export const normalizeText = (text: string): string =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[‘’“”"'`]/g, '')
    .replace(/(\d)[.,](\d)/g, `$1${POINT}$2`)
    .replace(/(^|\s)-(?=\d)/g, `$1${MINUS}`)
    // Marks belong to their letters: Thai words differ by nothing else.
    .replace(new RegExp(`[^\\p{L}\\p{M}\\p{N}\\s/${POINT}${MINUS}]`, 'gu'), ' ')
    .replaceAll(POINT, '.')
    .replaceAll(MINUS, '-')
    .replace(/\s+/g, ' ')
    .trim();

const PRECISION = 1e-9;

export const sameNumber = (a: number, b: number, tolerance = PRECISION) =>
  Math.abs(a - b) <= tolerance * Math.max(1, Math.abs(a), Math.abs(b));

export function sameText(key: string, response: string): boolean {
  const wanted = normalizeText(key);
  if (wanted !== '' && wanted === normalizeText(response)) return true;
  const [a, b] = [parseNumber(key), parseNumber(response)];
  return a?.unit === '' && b?.unit === '' && sameNumber(a.value, b.value);
}
