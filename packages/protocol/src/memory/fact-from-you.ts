import { startsClause } from './clause-start';

const YOU = /\b(?:you|yours?|yourself)\b/i;

const OWN: [RegExp, string][] = [
  [/\byou['’]re\b/gi, "I'm"],
  [/\byou(['’](?:ve|ll|d))\b/gi, 'I$1'],
  [/\byourself\b/gi, 'myself'],
  [/\byours\b/gi, 'mine'],
  [/\bY(?:our|OUR)\b/g, 'My'],
  [/\byour\b/gi, 'my'],
  [/\byou\s+are\b/gi, 'I am'],
  [/\byou\s+were\b/gi, 'I was'],
  [/\byou\s+aren['’]t\b/gi, "I'm not"],
  [/\byou\s+weren['’]t\b/gi, "I wasn't"],
];

/** Whether a text speaks to somebody. A stored fact that does must be edited as it stands. */
export const saysYou = (text: string) => YOU.test(text);

/** What somebody wrote about themselves as "you", as it is stored: "You like tea." becomes "I like tea." */
export function factFromYou(text: string): string {
  if (!saysYou(text)) return text;
  return OWN.reduce((own, [from, to]) => own.replace(from, to), text)
    .replace(/\byou\b/gi, (_, at, whole) => (startsClause(whole.slice(0, at)) ? 'I' : 'me'))
    .replace(/^my\b/, 'My')
    .replace(/\bi\b/g, 'I');
}
