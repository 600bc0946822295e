import { capitalized } from '../values/capitalized';

const ADVERBS = new Set(
  (
    'also always usually often sometimes never rarely still really just now currently recently only already even ' +
    'mostly generally typically regularly occasionally seldom frequently actually finally absolutely definitely ' +
    'strongly secretly apparently reportedly no longer'
  ).split(' '),
);
const MAX_ADVERBS = 3;

const IRREGULAR = new Map([
  ['is', 'are'],
  ['was', 'were'],
  ['has', 'have'],
  ['does', 'do'],
  ["isn't", "aren't"],
  ["wasn't", "weren't"],
  ["hasn't", "haven't"],
  ["doesn't", "don't"],
  ["'s", "'re"],
]);

const NO_VERBS = new Set(
  'this his its always towards perhaps sometimes less unless across plus yes us'.split(' '),
);

const WORD = /\s+([a-z]+(?:['’][a-z]+)?|['’]s)(?![a-z])/iy;

/** "is" becomes "are", with the apostrophe that was written. Null for words that change in no such way. */
export function irregularForYou(verb: string): string | null {
  const found = IRREGULAR.get(verb.toLowerCase().replace('’', "'"));
  if (!found) return null;
  return verb.includes('’') ? found.replace("'", '’') : found;
}

function regularForYou(verb: string): string | null {
  if (!/^[a-z]{2,}s$/.test(verb) || /[su]s$/.test(verb) || NO_VERBS.has(verb)) return null;
  // "Ties" and "lies" lose only their last letter.
  if (/.[^aeiou]ies$/.test(verb)) return `${verb.slice(0, -3)}y`;
  return /(?:ss|sh|ch|x|z|o)es$/.test(verb) ? verb.slice(0, -2) : verb.slice(0, -1);
}

/**
 * The verb that follows a "you" that was somebody else before, as it is said to them: "often likes" becomes "often
 * like". Gives the words up to the verb and how much of the text they replace, or null when nothing changes.
 */
export function verbForYou(text: string): { text: string; length: number } | null {
  WORD.lastIndex = 0;
  for (let skipped = 0; skipped <= MAX_ADVERBS; skipped += 1) {
    const word = WORD.exec(text)?.[1];
    if (!word) return null;
    const lower = word.toLowerCase();
    if (ADVERBS.has(lower)) continue;
    const verb = irregularForYou(lower) ?? regularForYou(lower);
    if (!verb) return null;
    const length = WORD.lastIndex;
    const cased = word === lower ? verb : capitalized(verb);
    return { text: text.slice(0, length - word.length) + cased, length };
  }
  return null;
}
