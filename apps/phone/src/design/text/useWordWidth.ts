import { useFontScale } from './font-scale';
import { textOf, type Words } from './verbatim';

/** Of a letter, as a share of the font's size: rather too much than too little. */
const LETTER = 0.62;
/** Nothing moves away for a word that is longer still. */
const WIDEST = 160;

/** About how wide a text must be not to break inside a word. */
export const wordWidth = (text: Words, fontSize: number) =>
  LETTER *
  fontSize *
  Math.max(
    ...textOf(text)
      .split(/\s/)
      .map(({ length }) => length),
  );

/** The same of a title: what stands beside it goes below where there is less room. */
export const useWordWidth = (title: Words, fontSize: number, maxScale: number) =>
  Math.min(wordWidth(title, fontSize) * useFontScale(maxScale), WIDEST);
