// Whether two written answers say the same.

import { nameIn, withoutName } from './named-value';
import { parseNumber, plainForm, withoutTex } from './parse-number';
import { asChemists, hasOtherLinks, inOneOrder, withArrows } from './reactions';
import { isSameUnit } from './units';

/** Stand for a decimal point, a minus and a product while everything else that is no letter goes. */
const POINT = '\uE000';
const MINUS = '\uE001';
const PRODUCT = '\uE002';
/** Signs that calculate. Without them "x+1" and "x-1" would be the same words. */
const SIGNS = '+<=>±≤≥≠√^/';
/** Between numbers and lone letters: "3 x 4" and "a·b", but neither "col·legi" nor "*word*". */
const TIMES = /(?<=\d) ?x ?(?=\d)|(?<=\d|(?:^|\P{L})\p{L}) ?[×·⋅*] ?(?=[\d(]|\p{L}(?!\p{L}))/gu;
/** Of a number or a lone letter, and neither between two of them nor in a word: "-2", "(-x)", but "x-1", "x -1", "co-operate". */
const OWN_MINUS = /(?<![\p{L}\p{M}\p{N})\]]|(?:^|\P{L})\p{L} )-(?=[\d(]|\p{L}(?![\p{L}\p{M}]))/gu;

/** "it´s" and "м\u02BCята": what some keyboards have for it. */
const OTHER_APOSTROPHES = /[\u00B4\u02BC\u2032]/g;

/** What is left of a text when only its words, numbers and what they calculate count. */
export const normalizeText = (text: string): string =>
  plainForm(withArrows(text.replace(OTHER_APOSTROPHES, "'")))
    .toLowerCase()
    // The dot that "İ" leaves.
    .replaceAll('i\u0307', 'i')
    // Most Russian texts leave out the dots.
    .replaceAll('ё', 'е')
    .replace(/[‘’“”"'`׳״]/g, '')
    // Keyboards for Arabic and for Persian have letters that only look alike.
    .replaceAll('ك', 'ک')
    .replaceAll('ي', 'ی')
    .replaceAll('÷', '/')
    // "F#" isn't "F".
    .replace(/(?<=\p{L})[#♯]/gu, ' sharp ')
    .replaceAll('♭', 'b')
    // Nor is "¬p" "p".
    .replace(/¬|(?<![\p{L}\p{N}])[~!](?=\p{L}(?![\p{L}\p{M}]))/gu, ' not ')
    .replaceAll('<=', '≤')
    .replaceAll('>=', '≥')
    .replaceAll('!=', '≠')
    .replace(TIMES, PRODUCT)
    // "x^2" and "x²" are "x2", "SO4^2-" and "SO₄²⁻" are "so42-".
    .replace(/(?<=\p{L}\d{0,3}) ?\^ ?/gu, '')
    .replace(/(\d)[.,](\d)/g, `$1${POINT}$2`)
    // "x = - 5" isn't "x = 5".
    .replace(/(?<=(?:^|[=<>(]) ?)- (?=\d)/g, '-')
    .replace(OWN_MINUS, MINUS)
    // Marks belong to their letters: Thai words differ by nothing else.
    .replace(new RegExp(`[^\\p{L}\\p{M}\\p{N}\\s${SIGNS}${POINT}${MINUS}${PRODUCT}]`, 'gu'), ' ')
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

/** Vowels that Arabic and Hebrew may leave out, and a line that only makes words longer. */
const withoutVowels = (text: string) => text.replace(/[\u0591-\u05C7\u0640\u064B-\u0652\u0670]/g, '');

function sameWords(key: string, response: string): boolean {
  const [wanted, given] = [key, response].map((text) =>
    // "2 H₂O" is "2H₂O".
    normalizeText(text).replace(/(?<=\d) (?=\p{L})/gu, ''),
  ) as [string, string];
  return (
    given !== '' && (wanted === given || withoutVowels(wanted) === given || wanted === withoutVowels(given))
  );
}

/** "I" is a large "ı" in Turkish. */
const asTurkish = (text: string) => text.replaceAll('I', 'ı');

/** Several numbers, and no decimal comma: "1, 2" or "1,2,3". */
const LIST = /\d, \d|\d,\d{1,9},\d/;
const withBlanks = (text: string) => text.replace(/(?<=\d),(?=\d)/g, ', ');

/** "J. K. Rowling", "U.S.A." and "Ph.D.", but not "math.sqrt". */
const withoutDots = (text: string) => text.replace(/(?<=(?:^|\P{L})\p{L}{1,2})\.(?: (?=\p{L}\.))?/gu, '');
/** Not every keyboard has them. But "Maße" isn't "Masse". */
const withLigaturesApart = (text: string) => text.replaceAll('ß', 'ss').replace(/œ/gi, 'oe');

/** Ways to read the key and the response, each of which may show that they are the same. */
const READINGS: readonly ((text: string, isKey: boolean) => string)[] = [
  (text) => text,
  asTurkish,
  withoutDots,
  (text, isKey) => (isKey ? withLigaturesApart(text) : text),
  inOneOrder,
];

/** Without its apostrophe each of these is another word. In a sentence nobody minds, nor with "dont". */
const OTHER_WITHOUT = new Set('its were well ill hell shell wed shed id lets'.split(' '));
const lacksApostrophe = (key: string, response: string) =>
  OTHER_WITHOUT.has(normalizeText(key)) && APOSTROPHE.test(key) !== APOSTROPHE.test(response);
const APOSTROPHE = /\p{L}['’`\u00B4\u02BC\u2032]\p{L}/u;

export function sameText(keyAsWritten: string, written: string): boolean {
  const key = withoutTex(keyAsWritten).trim();
  // Signs alone, such as "?" and "=>", have no words to compare.
  if (key !== '' && key === written.trim()) return true;
  const response = asChemists(key, written);
  if (lacksApostrophe(key, response) || hasOtherLinks(key, response)) return false;
  if (hasOtherUnit(key, response)) return false;
  if (READINGS.some((read) => sameWords(read(key, true), read(response, false)))) return true;
  if (LIST.test(key) && sameWords(withBlanks(key), withBlanks(response))) return true;
  // "3" is right where "x = 3" is asked for, but "y = 3" isn't.
  const [wanted, given] = [key, response].map((text) => nameIn(text).trim().toLowerCase());
  const value = given && given !== wanted ? key : withoutName(key);
  const [a, b] = [parseNumber(value), parseNumber(withoutName(response))];
  return a !== null && b !== null && sameNumber(a.value, b.value) && areSameUnits(a.unit, b.unit);
}

/** Only words, degrees and money are units: what follows "1.10" in "1.10.2027" is none. */
const isUnit = (unit: string) => unit === '' || SIGN.test(unit) || /^\p{L}/u.test(unit);
const SIGN = /^[°%\p{Sc}]/u;
const areSameUnits = (key: string, given: string) => isUnit(key) && isUnit(given) && isSameUnit(key, given);

/** The same letters may be another unit, and signs are no letters: "20 nm" isn't "20 Nm", nor "£5" "$5". */
function hasOtherUnit(key: string, response: string): boolean {
  const [wanted, given] = [key, response].map((text) => parseNumber(text)?.unit ?? '') as [string, string];
  const looksSame = wanted.toLowerCase() === given.toLowerCase() || (SIGN.test(wanted) && SIGN.test(given));
  return looksSame && isUnit(wanted) && !isSameUnit(wanted, given);
}
