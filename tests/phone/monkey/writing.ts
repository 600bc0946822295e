// What the monkey writes. Each text carries a mark of its own, by which it is found again wherever it went.
import { pick } from './chance';

const MARK = /~\d+~/g;
export const markOf = (step: number) => `~${step}~`;
export const marksIn = (text = ''): string[] => text.match(MARK) ?? [];

/** How often each is there. */
export function countOf(items: Iterable<string>): Map<string, number> {
  const counts = new Map<string, number>();
  for (const item of items) counts.set(item, (counts.get(item) ?? 0) + 1);
  return counts;
}

/** The service's assistant has an answer of its own to some of them. */
const TEXTS: ((mark: string) => string)[] = [
  (mark) => `Hello ${mark}`,
  (mark) => mark,
  (mark) => `${mark} Please write a long answer`,
  (mark) => `tool steps, please ${mark}`,
  (mark) => `make some files ${mark}`,
  (mark) => `${mark} ask me first`,
  (mark) => `helper team ${mark}`,
  (mark) => `buy tickets ${mark}`,
  (mark) => `${mark} library books`,
  (mark) => `failing run ${mark}`,
  (mark) => `${mark} book a table`,
  (mark) => `kitchen closes early ${mark}`,
  (mark) => `compact this chat ${mark}`,
  (mark) => `broken card ${mark}`,
  (mark) => `merge the branches ${mark}`,
  (mark) => `${mark} merge the branches`,
  (mark) => `will it rain ${mark}`,
  (mark) => `${mark} to the castle`,
  (mark) => `the train to Sintra ${mark}`,
  (mark) => `${mark} places for dinner`,
  (mark) => `second-hand ${mark}`,
  (mark) => `the physics exam ${mark}`,
  (mark) => `${mark} worksheets`,
  (mark) => `the dentist ${mark}`,
  (mark) => `coffee with Mo ${mark}`,
  (mark) => `plan my day ${mark}`,
  (mark) => `do it by yourself ${mark}`,
  (mark) => `${mark} a dev server`,
  (mark) => `plan the party ${mark}`,
  (mark) => `book a flight ${mark}`,
  (mark) => `use my Trello ${mark}`,
  (mark) => `${mark} old photos`,
  (mark) => `go on without me ${mark}`,
  (mark) => `what it costs ${mark}`,
  (mark) => `${mark} formulas`,
  (mark) => `tidy up ${mark}`,
  (mark) => `${mark} tidy up`,
  (mark) => `\n\n  ${mark} \t\n`,
  (mark) => `${mark} ${'Word after word '.repeat(6000)}`,
  (mark) => `${mark}${'x'.repeat(30_000)}`,
  (mark) => `👩‍👩‍👧‍👦🏳️‍🌈🧑🏿‍🚀 ${mark} ${'🫠'.repeat(200)}`,
  (mark) => `مرحبا ${mark} שלום \u202egnp.exe\u202c`,
  (mark) => `# ${mark}\n**bold [link](javascript:alert(1)) \`\`\`\n| a | b |\n<b>&amp;</b>`,
  (mark) => `\u0000\u0007\u001b[31m${mark}\u2028\ufeff\u200b`,
  (mark) => `{name} %s $& ${mark} \\n __proto__`,
  (mark) => `${mark} \ud83d`,
  () => '',
  () => '   \n ',
];

export const writeText = (seed: string, mark: string): string =>
  pick(seed, TEXTS, (text) => text(markOf(0)))!(mark);

/** What smaller fields ask for. */
const ANSWERS = [
  '2',
  '-1.5',
  '5*t^2',
  'newtons',
  '10:30',
  'call Ana tomorrow at 5',
  'ana@example.com',
  '2027-13-40',
  'a',
  '999999999999',
];

/** Something that may make sense, or not. */
export const writeAnswer = (seed: string): string => pick(seed, ANSWERS)!;

/** A text as the story of a life tells it. */
export function inShort(text: string): string {
  const shown = JSON.stringify(text);
  return shown.length > 60 ? `${shown.slice(0, 50)}…" (${text.length} letters)` : shown;
}
