import { foldCase } from './fold-case';

/** Accents, and what Arabic and Hebrew may leave out. Marks of Indian and Thai letters are vowels, and Japanese "が" isn't "か". */
const ACCENTS = /(?![\u0900-\u093B\u093D-\u17FF\u3099\u309A])\p{Mn}/gu;

/** Letters that nothing takes apart. */
const LETTERS = new Map([
  ['ł', 'l'],
  ['đ', 'd'],
  ['ø', 'o'],
  ['ß', 'ss'],
  ['ς', 'σ'],
]);

/** Without case and accents. */
export const foldForSearch = (text: string): string =>
  foldCase(text.normalize('NFKD').replace(ACCENTS, '').normalize('NFC')).replace(
    /[łđøßς]/g,
    (letter) => LETTERS.get(letter) ?? letter,
  );

/** What a text has to hold to be found. */
export const searchTerms = (query: string): string[] => foldForSearch(query).split(/\s+/).filter(Boolean);
