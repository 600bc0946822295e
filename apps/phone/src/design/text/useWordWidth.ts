import { useFontScale } from './font-scale';
import { textOf, type Words } from './verbatim';

/** Of a letter, as a share of the font's size: rather too much than too little. */
const LETTER = 0.62;
/** Nothing moves away for a word that is longer still. */
const WIDEST = 160;

/** About how wide a title must be not to break inside a word. What stands beside it goes below where there is less room. */
export function useWordWidth(title: Words, fontSize: number, maxScale: number) {
  const letters = Math.max(
    ...textOf(title)
      .split(/\s/)
      .map(({ length }) => length),
  );
  return Math.min(letters * LETTER * fontSize * useFontScale(maxScale), WIDEST);
}
