// Dictated words live in a text that people go on writing. Dictation takes back and replaces its own words, and no others:
// once a hand has changed them, they are that hand's.
import { mergeDictation } from '#/features/voice/merge-dictation';
import { UNSPACED } from '#/features/voice/unspaced';

interface DictatedWords {
  /** All of the text, as it was last seen or written here. */
  readonly text: string;
  /** Where the own words stand in it, with the blanks around them. */
  readonly start: number;
  readonly end: number;
  /** How many words were heard until now. */
  readonly heard: number;
  /** How many of them are somebody else's. */
  readonly given: number;
}

/** The next words go to the end of the text. */
export const dictateAfter = (text: string): DictatedWords => ({
  text,
  start: text.length,
  end: text.length,
  heard: 0,
  given: 0,
});

/** Finds the own words again in a text that was changed elsewhere. Null when they were changed, too. */
export function findAgain(words: DictatedWords, text: string): DictatedWords | null {
  const before = words.text.slice(0, words.start);
  const own = words.text.slice(words.start, words.end);
  const after = words.text.slice(words.end);
  // Whoever writes beside them may take over the blanks.
  for (const kept of [own, own.trim()]) {
    const at = (start: number) => ({ ...words, text, start, end: start + kept.length });
    if (text.endsWith(kept + after)) return at(text.length - after.length - kept.length);
    if (text.startsWith(before + kept)) return at(words.start);
    // Somebody has written before and after them.
    if (kept && text.split(kept).length === 2) return at(text.indexOf(kept));
  }
  return null;
}

/** Leaves what was heard until now to whoever changed it. What is heard from now on follows it. */
export function giveAway(words: DictatedWords, text: string): DictatedWords {
  const after = words.text.slice(words.end);
  const end = text.endsWith(after) ? text.length - after.length : text.length;
  return { ...words, text, start: end, end, given: words.heard };
}

/** A word each, or a letter each in languages that don't set their words apart. */
const UNITS = new RegExp(`[${UNSPACED}]|[^\\s${UNSPACED}]+`, 'gu');

/** Puts what was heard until now in the place of the own words. */
export function writeHeard(words: DictatedWords, heard: string): DictatedWords {
  const units = [...heard.matchAll(UNITS)];
  const own = heard.slice(units[words.given]?.index ?? heard.length);
  const before = words.text.slice(0, words.start);
  const after = words.text.slice(words.end);
  const blank = own && /^[\p{L}\p{N}]/u.test(after) ? ' ' : '';
  const written = `${mergeDictation(before, own)}${blank}`;
  return { ...words, text: written + after, end: written.length, heard: units.length };
}
