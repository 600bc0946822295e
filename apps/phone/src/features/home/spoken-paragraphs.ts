import { speakable, withoutCode } from '#/features/voice/speakable';
import { type WordSpan, wordSpans } from '#/features/voice/word-times';

/** An empty line, or one with which an item or a heading begins. */
const BREAK = /\n(?:[^\S\n]*\n\s*|(?=[^\S\n]*(?:[-*+]|\d{1,3}[.)]|#{1,6})\s))/;

const wordsOf = (markdown: string) => wordSpans(speakable(markdown));

/** The words of a text as they are read aloud, in its paragraphs. */
export function spokenParagraphs(markdown: string): WordSpan[][] {
  const words = wordsOf(markdown);
  const paragraphs: WordSpan[][] = [];
  let from = 0;
  for (const part of withoutCode(markdown).split(BREAK)) {
    const { length } = wordsOf(part);
    if (length > 0) paragraphs.push(words.slice(from, from + length));
    from += length;
  }
  // Something in it reaches over several.
  return from === words.length ? paragraphs : [words];
}
