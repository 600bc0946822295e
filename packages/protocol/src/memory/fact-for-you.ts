// Facts are stored as they were learned: "The user likes tea." Who reads what is known about them reads "You like tea."

import { startsClause, startsSentence } from './clause-start';
import { irregularForYou, verbForYou } from './verb-for-you';
import { wholeWord } from './whole-word';

/**
 * The look-arounds also reject a hyphen, so "user-friendly" doesn't count as a mention.
 */
const USER = /(?<![\w-])user(?![\w-])/i;
const USERS = /(?<![\w-])([Tt]he )?[Uu]ser(?![\w-])(['’]s\b)?/g;
const ABOUT_USER = /^\s*(?:the )?user(?![\w-])/i;

// With any of these around, "they" may be somebody else.
const NAME = /(?<![\p{L}\p{N}])\p{Lu}\p{Ll}+(?![\p{L}\p{N}])/u;
/**
 * Joined with blanks, and each blank then becomes "|", so an entry can't hold a blank of its own.
 * The entries are patterns: "friends?" finds one friend or several.
 */
const OTHERS = new RegExp(
  `\\b(?:${[
    'mom mum mother dad father parents? sister brother sibling partner husband wife friends? kids? children son',
    'daughter boss manager coworkers? colleagues? neighbou?rs? family team aunt uncle cousin niece nephew',
    "they['’]re people clients? grand\\w+",
  ]
    .join(' ')
    .replaceAll(' ', '|')})\\b`,
  'i',
);

const THEIRS: [RegExp, string][] = [
  [wholeWord('themselves', 'g'), 'yourself'],
  [wholeWord('theirs', 'g'), 'yours'],
  [wholeWord('their', 'g'), 'your'],
  [wholeWord('They', 'g'), 'You'],
  [wholeWord('they|them', 'g'), 'you'],
];

/**
 * Mends the verb once "they" has become "you": "they has" turns into "you has" and then "you
 * have".
 */
const YOU_AND_VERB = wholeWord("(you)\\s+((?:is|was|has|does)(?:n['’]t)?)", 'gi');

const BY_WRITER = /^\s*(?:I|[Mm]y)(?![\p{L}\p{N}_])/u;
const MINE: [RegExp, string][] = [
  [wholeWord("I['’]m", 'g'), "You're"],
  [wholeWord('I am', 'g'), 'You are'],
  [wholeWord('I was', 'g'), 'You were'],
  [wholeWord("I['’](ve|ll|d)", 'g'), "You'$1"],
  [wholeWord('I', 'g'), 'You'],
  [wholeWord('myself', 'gi'), 'yourself'],
  [wholeWord('mine', 'gi'), 'yours'],
  [wholeWord('my', 'g'), 'your'],
  [wholeWord('My', 'g'), 'Your'],
  [wholeWord('me', 'g'), 'you'],
];

const replaceAll = (text: string, words: [RegExp, string][]) =>
  words.reduce((changed, [from, to]) => changed.replace(from, to), text);

/** A stored fact, worded for the person whom it is about. */
export function factForYou(text: string): string {
  if (USER.test(text)) {
    const addressed = addressUser(text);
    // Asks the stored text, because the reworded one no longer begins with "the user".
    return isOnlyAboutUser(text) ? addressThem(addressed) : addressed;
  }
  return BY_WRITER.test(text) ? addressWriter(text) : text;
}

/** "The user likes" becomes "You like", and "the user's" becomes "your". Another's user stays one. */
function addressUser(text: string): string {
  let done = 0;
  let addressed = '';
  for (const { 0: found, 1: article, 2: owns, index } of text.matchAll(USERS)) {
    const before = text.slice(0, index);
    const first = startsSentence(before);
    // Without "the", only a "user" that begins a sentence is taken for the person, so "A user
    // asked" stays.
    if (!article && !first) continue;
    addressed += text.slice(done, index) + (first ? 'You' : 'you') + (owns ? 'r' : '');
    done = index + found.length;
    // Only a subject has its verb changed. In "Dana gave the user cats", "cats" would otherwise
    // pass for a verb and become "cat".
    const verb = !owns && startsClause(before) ? verbForYou(text.slice(done)) : null;
    if (!verb) continue;
    addressed += verb.text;
    done += verb.length;
  }
  return addressed + text.slice(done);
}

/**
 * The first word is cut off before the search for names, or the capital of "The" would count as
 * one. A capital that begins a later sentence does count, so "They" in a second sentence stays.
 */
const isOnlyAboutUser = (text: string) =>
  ABOUT_USER.test(text) && !NAME.test(text.trimStart().replace(/^\w+/, '')) && !OTHERS.test(text);

/**
 * The pattern may match only verbs that irregularForYou knows: for another it gives null, which
 * would be written out as a word.
 */
const addressThem = (text: string) =>
  replaceAll(text, THEIRS).replace(YOU_AND_VERB, (_, you, verb) => `${you} ${irregularForYou(verb)}`);

/**
 * MINE writes each "I" as "You", so one inside a sentence is lowered here: "Your sister and You
 * go" becomes "Your sister and you go".
 */
const addressWriter = (text: string) => replaceAll(text, MINE).replace(/(?<=[^.!?]\s)You\b/g, 'you');
