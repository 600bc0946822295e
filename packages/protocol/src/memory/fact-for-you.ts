// Facts are stored as they were learned: "The user likes tea." Who reads what is known about them reads "You like tea."

import { startsClause, startsSentence } from './clause-start';
import { irregularForYou, verbForYou } from './verb-for-you';

const USER = /(?<![\w-])user(?![\w-])/i;
const USERS = /(?<![\w-])([Tt]he )?[Uu]ser(?![\w-])(['’]s\b)?/g;
const ABOUT_USER = /^\s*(?:the )?user(?![\w-])/i;

// With any of these around, "they" may be somebody else.
const NAME = /(?<![\p{L}\p{N}])\p{Lu}\p{Ll}+(?![\p{L}\p{N}])/u;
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
  [/\bthemselves\b/g, 'yourself'],
  [/\btheirs\b/g, 'yours'],
  [/\btheir\b/g, 'your'],
  [/\bThey\b/g, 'You'],
  [/\bthey\b/g, 'you'],
  [/\bthem\b/g, 'you'],
];

const MINE: [RegExp, string][] = [
  [/\bI['’]m\b/g, "You're"],
  [/\bI am\b/g, 'You are'],
  [/\bI was\b/g, 'You were'],
  [/\bI(['’](?:ve|ll|d))\b/g, 'You$1'],
  [/\bI\b/g, 'You'],
  [/\bmyself\b/gi, 'yourself'],
  [/\bmine\b/gi, 'yours'],
  [/\bmy\b/g, 'your'],
  [/\bMy\b/g, 'Your'],
  [/\bme\b/g, 'you'],
];

const replaceAll = (text: string, words: [RegExp, string][]) =>
  words.reduce((changed, [from, to]) => changed.replace(from, to), text);

/** A stored fact, worded for the person whom it is about. */
export function factForYou(text: string): string {
  if (USER.test(text)) {
    const addressed = addressUser(text);
    return isOnlyAboutUser(text) ? addressThem(addressed) : addressed;
  }
  return /^\s*(?:I|[Mm]y)\b/.test(text) ? addressWriter(text) : text;
}

/** "The user likes" becomes "You like", and "the user's" becomes "your". Another's user stays one. */
function addressUser(text: string): string {
  let done = 0;
  let addressed = '';
  for (const { 0: found, 1: article, 2: owns, index } of text.matchAll(USERS)) {
    const before = text.slice(0, index);
    const first = startsSentence(before);
    if (!article && !first) continue;
    addressed += text.slice(done, index) + (first ? 'You' : 'you') + (owns ? 'r' : '');
    done = index + found.length;
    const verb = !owns && startsClause(before) ? verbForYou(text.slice(done)) : null;
    if (!verb) continue;
    addressed += verb.text;
    done += verb.length;
  }
  return addressed + text.slice(done);
}

const isOnlyAboutUser = (text: string) =>
  ABOUT_USER.test(text) && !NAME.test(text.trimStart().replace(/^\w+/, '')) && !OTHERS.test(text);

const addressThem = (text: string) =>
  replaceAll(text, THEIRS).replace(
    /\b(you)\s+((?:is|was|has|does)(?:n['’]t)?)\b/gi,
    (_, you, verb) => `${you} ${irregularForYou(verb)}`,
  );

const addressWriter = (text: string) => replaceAll(text, MINE).replace(/(?<=[^.!?]\s)You\b/g, 'you');
