// What somebody answers to a question while they work on it, and how it travels.

import type { Choice, QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { plainDigits } from '@ruvo/protocol/values/plain-digits';

type Question = Pick<QuizQuestion, 'id' | 'kind' | 'choices'>;

/** Ids of choices, a truth or a text, as the question's kind has it. Null until there is one. */
export type Response = string | number | boolean | readonly string[] | null;

export const KIND_LABEL: Record<QuizQuestion['kind'], string> = {
  mcq: 'Multiple choice',
  multi: 'Select all that apply',
  truefalse: 'True or false',
  fill: 'Fill in the blank',
  numeric: 'Number',
  math: 'Expression',
  short: 'Short answer',
  order: 'Put in order',
};

export const isIds = (response: Response): response is readonly string[] => Array.isArray(response);

const idsOf = (choices: readonly Choice[] = []) => choices.map(({ id }) => id);

/** Spreads similar texts over all whole numbers of 32 bits. */
function hashOf(text: string): number {
  let hash = 0x81_1c_9d_c5;
  for (const letter of text) hash = Math.imul(hash ^ letter.charCodeAt(0), 0x01_00_01_93) >>> 0;
  return hash;
}

/** The order in which an order question begins: never the stored one, and the same on every device. */
export function shuffledIds({ id, choices }: Question): string[] {
  const stored = idsOf(choices);
  if (stored.length < 2) return stored;
  const ids = [...stored];
  let random = hashOf(id);
  for (let place = ids.length - 1; place > 0; place--) {
    random = Math.imul(random ^ (random >>> 13), 0x5b_d1_e9_95) >>> 0;
    const other = random % (place + 1);
    [ids[place], ids[other]] = [ids[other]!, ids[place]!];
  }
  if (ids.every((own, place) => own === stored[place])) ids.push(ids.shift()!);
  return ids;
}

export function initialResponse(question: Question): Response {
  if (question.kind === 'order') return shuffledIds(question);
  return question.kind === 'multi' ? [] : null;
}

export function canSubmit({ kind, choices = [] }: Question, response: Response | undefined): boolean {
  if (response === null || response === undefined) return false;
  switch (kind) {
    case 'mcq':
      return typeof response === 'string' && response !== '';
    case 'multi':
      return isIds(response) && response.length > 0;
    case 'truefalse':
      return typeof response === 'boolean';
    case 'order':
      return isIds(response) && response.length === choices.length;
    case 'numeric':
      return typeof response === 'number' ? Number.isFinite(response) : /\p{N}|π|pi/iu.test(String(response));
    default:
      return typeof response === 'string' && response.trim() !== '';
  }
}

const PLAIN_NUMBER = /^[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?$/i;
/** A comma alone may be a decimal one: only before another one, or a point, does it surely part thousands. */
const THOUSANDS = /^[+-]?[1-9]\d{0,2},\d{3}(?:(?:,\d{3})+(?:\.\d*)?|\.\d*)$/;

/** As the service takes it. What isn't plainly a number it reads by itself: "3 m", "1/2", "3,142". */
export function toWire({ kind }: Question, response: Response): Response {
  if (typeof response !== 'string') return response;
  if (kind !== 'numeric') return response.trim();
  const text = plainDigits(response.trim());
  const number = THOUSANDS.test(text) ? text.replaceAll(',', '') : text;
  return PLAIN_NUMBER.test(number) ? Number(number) : text;
}

export function toggleMulti(response: Response, id: string): string[] {
  const chosen = isIds(response) ? response : [];
  return chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
}

export function move<Item>(list: readonly Item[], from: number, to: number): Item[] {
  const moved = [...list];
  if (to < 0 || to >= list.length || to === from) return moved;
  moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}

/** "A" for the first choice. */
export const letter = (index: number): string => String.fromCharCode(65 + index);
