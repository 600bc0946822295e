import { useFontScale } from './font-scale';
import { textWidth, UNSPACED } from './text-width';
import { textOf, type Words } from './verbatim';

/** Rather too much than too little: heavy letters are wider, and so are those of some fonts. */
const HEAVY = 1.15;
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
      .map((word) => Math.min(textWidth(word, HEAVY), UNSPACED.test(word) ? WIDEST_UNSPACED : Infinity)),
  );

/** The same of a title: what stands beside it goes below where there is less room. */
export const useWordWidth = (title: Words, fontSize: number, maxScale: number) =>
  Math.min(wordWidth(title, fontSize) * useFontScale(maxScale), WIDEST);
