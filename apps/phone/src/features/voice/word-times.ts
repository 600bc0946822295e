// Which word of a text is being said.
import { UNSPACED } from './unspaced';

export interface WordSpan {
  index: number;
  /** Where it begins in the text, and where it has ended. */
  start: number;
  end: number;
  word: string;
}

export const wordSpans = (text: string): WordSpan[] =>
  Array.from(text.matchAll(/\S+/g), ({ 0: word, index: start }, index) => ({
    index,
    start,
    end: start + word.length,
    word,
  }));

/** The word at a character, or the one after it for a blank. -1 when there are no words. */
export function wordAt(words: readonly WordSpan[], character: number): number {
  let from = 0;
  let to = words.length - 1;
  while (from < to) {
    const middle = (from + to) >> 1;
    if (words[middle]!.end > character) to = middle;
    else from = middle + 1;
  }
  return to;
}

const WORD_MS = 110;
const LETTER_MS = 52;
const SENTENCE_MS = 280;
const CLAUSE_MS = 140;

function pauseAfter(word: string) {
  if (/[.!?]$/.test(word)) return SENTENCE_MS;
  return /[,;:]$/.test(word) ? CLAUSE_MS : 0;
}

function wordMs(word: string) {
  const letters = word.match(/[\p{L}\p{N}]/gu)?.length ?? 1;
  return WORD_MS + LETTER_MS * letters + pauseAfter(word);
}

/** When each word begins, in milliseconds, for voices that don't tell. */
export function estimateTimings(words: readonly WordSpan[], rate = 1): number[] {
  let time = 0;
  return words.map(({ word }) => {
    const start = Math.round(time);
    time += wordMs(word) / rate;
    return start;
  });
}

/** Where words have no blanks between them, a letter may be a whole one. */
const UNSPACED_LETTER = new RegExp(`[${UNSPACED}]`, 'gu');
const UNSPACED_LETTER_MS = 200;

/** How long a text takes to say, at most likely. */
export function speechMs(text: string, rate = 1): number {
  const words = wordSpans(text).reduce((sum, { word }) => sum + wordMs(word), 0);
  const unspaced = text.match(UNSPACED_LETTER)?.length ?? 0;
  return (words + UNSPACED_LETTER_MS * unspaced) / rate;
}
