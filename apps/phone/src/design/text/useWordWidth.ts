import { useFontScale } from './font-scale';
import { textOf, type Words } from './verbatim';

/** Of letters, as a share of the font's size: rather too much than too little. */
const LETTERS: readonly [RegExp, number][] = [
  [/\p{M}/u, 0],
  [/[iıjl.,:·’']/, 0.27],
  [/[frtI-]/, 0.38],
  [/[\u1100-\u11FF\u2E80-\uFFEF]/, 1],
  [/[mwMWжмшщюыЖМШЩЮЫ]/, 0.88],
  [/\p{Lu}/u, 0.66],
];
const ANY_LETTER = 0.57;

const known = new Map<string, number>();

function letterWidth(letter: string): number {
  const width = known.get(letter) ?? LETTERS.find(([kind]) => kind.test(letter))?.[1] ?? ANY_LETTER;
  known.set(letter, width);
  return width;
}

/** About how wide a text is on one line. */
export function textWidth(text: string, fontSize: number): number {
  let width = 0;
  for (const letter of text) width += letterWidth(letter);
  return width * fontSize;
}

/** Nothing moves away for a word that is longer still. */
const WIDEST = 160;

/** About how wide a text must be not to break inside a word. */
export const wordWidth = (text: Words, fontSize: number) =>
  Math.max(
    ...textOf(text)
      .split(/\s/)
      .map((word) => textWidth(word, fontSize)),
  );

/** The same of a title: what stands beside it goes below where there is less room. */
export const useWordWidth = (title: Words, fontSize: number, maxScale: number) =>
  Math.min(wordWidth(title, fontSize) * useFontScale(maxScale), WIDEST);
