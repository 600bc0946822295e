import { startsClause } from './clause-start';
import { wholeWord } from './whole-word';

const YOU = wholeWord('you|yours?|yourself', 'i');

const OWN: [RegExp, string][] = [
  [wholeWord("you['’]re", 'gi'), "I'm"],
  [wholeWord("you['’](ve|ll|d)", 'gi'), "I'$1"],
  [wholeWord('yourself', 'gi'), 'myself'],
  [wholeWord('yours', 'gi'), 'mine'],
  [wholeWord('Y(?:our|OUR)', 'g'), 'My'],
  [wholeWord('your', 'gi'), 'my'],
  [wholeWord('you\\s+are', 'gi'), 'I am'],
  [wholeWord('you\\s+were', 'gi'), 'I was'],
  [wholeWord("you\\s+aren['’]t", 'gi'), "I'm not"],
  [wholeWord("you\\s+weren['’]t", 'gi'), "I wasn't"],
];

const LEFT = wholeWord('you', 'gi');

// Not the one in "i.e." or "Hawai'i".
const LOWER_I = /(?<![\p{L}\p{N}_'’])i(?![\p{L}\p{N}_]|\.\p{L})/gu;

/** Whether a text speaks to somebody. A stored fact that does must be edited as it stands. */
export const saysYou = (text: string) => YOU.test(text);

/** What somebody wrote about themselves as "you", as it is stored: "You like tea." becomes "I like tea." */
export function factFromYou(text: string): string {
  if (!saysYou(text)) return text;
  return OWN.reduce((own, [from, to]) => own.replace(from, to), text)
    .replace(LEFT, (_, at, whole) => (startsClause(whole.slice(0, at)) ? 'I' : 'me'))
    .replace(/^my\b/, 'My')
    .replace(LOWER_I, 'I');
}
