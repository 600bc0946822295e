import { foldCase } from './fold-case';
import { plainDigits } from './plain-digits';

/** Accents, what Arabic and Hebrew may leave out, and what stretches an Arabic word. Marks of Indian and Thai letters are vowels, and Japanese "が" isn't "か". */
const ACCENTS = /(?![\u0900-\u093B\u093D-\u17FF\u3099\u309A])[\p{Mn}\u0640]/gu;

/** Letters that nothing takes apart, and Arabic ones that many write for each other. */
const LETTERS = new Map([
  ['ł', 'l'],
  ['đ', 'd'],
  ['ø', 'o'],
  ['ß', 'ss'],
  ['ς', 'σ'],
  ['ة', 'ه'],
  ['ى', 'ي'],
  ['ی', 'ي'],
  ['ک', 'ك'],
]);

/** Without case, accents, and digits of other scripts. */
export const foldForSearch = (text: string): string =>
  foldCase(plainDigits(text).normalize('NFKD').replace(ACCENTS, '').normalize('NFC')).replace(
    /[łđøßςةىیک]/g,
    (letter) => LETTERS.get(letter) ?? letter,
  );

/** What a text has to hold to be found. */
export const searchTerms = (query: string): string[] => foldForSearch(query).split(/\s+/).filter(Boolean);
