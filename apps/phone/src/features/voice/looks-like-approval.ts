import { pageWhole } from '#/platform/page-whole';
import type { APPROVAL_WORDS } from './approval-words';
import { UNSPACED } from './unspaced';

const languageOf = (tag: string) => tag.toLowerCase().split('-')[0] ?? '';

let approvalWords: typeof APPROVAL_WORDS | undefined;

/** Until its words are here, nobody can tell whether something in this language says yes. */
export const canJudge = (lang: string) => languageOf(lang) === 'en' || approvalWords !== undefined;

export async function fetchApprovalWords(lang: string): Promise<void> {
  if (canJudge(lang)) return;
  await pageWhole();
  approvalWords = (await import('./approval-words')).APPROVAL_WORDS;
}

/** What no word touches. Where there are no blanks between words, they touch anything. */
const LETTER = `(?![${UNSPACED}])[\\p{L}\\p{M}\\p{N}_]`;

const patternOf = (words: string[]) => new RegExp(`(?<!${LETTER})(?:${words.join('|')})(?!${LETTER})`, 'giu');

const has = (text: string, words: RegExp) => text.search(words) >= 0;

const ENGLISH_ALONE = /^(?:yes|yep|yeah|sure|ok|okay|confirm|approved?)[.!]*$/i;
const ENGLISH = patternOf([
  'approve[sd]?|approval|authori[sz]e|confirm(?:ed)?|accept(?:ed)?|sign it|sign the mandate',
  'go ahead|do it|yes,? (?:do|send|book|pay|buy|order)|ok(?:ay)?,? (?:send|book|pay|buy|order)',
  'pay (?:it|now|for it)|(?:book|send|buy) it|place the order',
]);

/** Words around a yes that add nothing to it. */
const ENGLISH_BESIDE = patternOf([
  'yes|yeah|yep|yup|sure|ok|okay|alright|fine|please|thanks|thank you|ruvo|now|just|then',
  'i|me|it|that|this|them|both|all|the|payment|request|to|for|and|do',
]);

/** Said in every language. */
const YES = 'ok|okay|yes|yeah|yep|yup';
const BESIDE = 'ruvo|a+h|o+h|eh|hm+|please|thanks|thank you';

/** Marks and forms of letters that keyboards and recognizers choose as they like. */
const SAME: [written: RegExp, as: string][] = [
  [/[\p{Cf}\u0640\u064B-\u0652\u093C]/gu, ''],
  [/’/g, "'"],
  [/İ/g, 'i'],
  [/ё/gi, 'е'],
  [/[أإآ]/g, 'ا'],
  [/[يى]/g, 'ی'],
  [/ك/g, 'ک'],
  [/ة/g, 'ه'],
  [/ँ/g, 'ं'],
];

const plain = (text: string) =>
  SAME.reduce((result, [written, as]) => result.replace(written, as), text.normalize('NFC')).trim();

const letters = (text: string) => text.match(/[\p{L}\p{N}]/gu)?.length ?? 0;

/** Whether words say yes to something, in English or in the language that was spoken. */
export function looksLikeApproval(text: string, lang = 'en'): boolean {
  const said = plain(text);
  if (ENGLISH_ALONE.test(said) || has(said, ENGLISH)) return true;
  const words = approvalWords?.get(languageOf(lang));
  if (!words || /[?？؟]/.test(said)) return false;
  const rest = said.replace(patternOf([...words.yes.map(plain), YES]), ' ');
  return rest !== said && letters(rest.replace(patternOf([BESIDE, ...words.beside.map(plain)]), ' ')) === 0;
}

/** Whether they say nothing else. "Write to Anna that I accept" does. */
export function isMereYes(text: string, lang = 'en'): boolean {
  const said = plain(text);
  const rest = said.replace(ENGLISH, ' ').replace(ENGLISH_BESIDE, ' ');
  return letters(rest) === 0 || looksLikeApproval(has(said, ENGLISH) ? rest : said, lang);
}
