import { useFontScale } from './font-scale';
import { UNSPACED } from './text-width';
import { textOf, type Words } from './verbatim';

/** Of a letter, as a share of the font's size: rather too much than too little. */
const LETTER = 0.62;
/** Nothing moves away for a word that is longer still. */
const WIDEST = 160;
/** The same of a text without blanks, which may go on below anywhere: in letters as wide as they are high. */
const WIDEST_UNSPACED = 6;

/** About how wide a text must be not to break inside a word. */
export const wordWidth = (text: Words, fontSize: number) =>
  fontSize *
  Math.max(
    ...textOf(text)
      .split(/\s/)
      .map((word) => Math.min(LETTER * word.length, UNSPACED.test(word) ? WIDEST_UNSPACED : Infinity)),
  );

/** The same of a title: what stands beside it goes below where there is less room. */
export const useWordWidth = (title: Words, fontSize: number, maxScale: number) =>
  Math.min(wordWidth(title, fontSize) * useFontScale(maxScale), WIDEST);
