// How a question's key and an answer to it are read.

import type { Choice, QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { plainDigits } from '@ruvo/protocol/values/plain-digits';
import { normalizeText } from './same-text';

/** What a learner gives: the id of a choice, a list of them, or what was written. */
export type Response = string | number | boolean | readonly string[];

type Value = Response | undefined;

export const isList = (value: Value): value is readonly string[] => Array.isArray(value);

/** A list reads as its items, one after the other. */
export const textOf = (value: Value, between = ','): string =>
  isList(value) ? value.join(between) : String(value ?? '');

export const pieces = (text: string, between: RegExp): string[] =>
  text.split(between).map((piece) => piece.trim());

export function itemsOf(value: Value): string[] {
  if (isList(value)) return value.map(String);
  if (typeof value === 'string') return pieces(value, /[,،]/).filter(Boolean);
  return value === undefined ? [] : [String(value)];
}

const TRUE = new Set(['true', 't', 'yes', 'y', '1', 'correct', 'vrai', 'verdadero', 'wahr']);
const FALSE = new Set(['false', 'f', 'no', 'n', '0', 'incorrect', 'faux', 'falso', 'falsch']);

/** Null for what is neither. */
export function truthOf(value: Value): boolean | null {
  if (typeof value === 'boolean') return value;
  const word = plainDigits(textOf(value)).trim().toLowerCase();
  if (TRUE.has(word)) return true;
  return FALSE.has(word) ? false : null;
}

/** A choice may be named by its id or by its words. What names none stays as it is. */
export function choiceId(item: string, choices: readonly Choice[] = []): string {
  const plain = (text: string) => text.trim().toLowerCase();
  const words = normalizeText(item);
  const found =
    choices.find(({ id }) => id === item) ??
    choices.find(({ id }) => plain(id) === plain(item)) ??
    // Signs alone leave no words: "+" isn't "-".
    choices.find(({ md }) => words !== '' && normalizeText(md) === words);
  return found?.id ?? item;
}

/** The right answer in words. */
export function expectedText(question: QuizQuestion): string | undefined {
  const { kind, answer, choices = [], unit, expected_md } = question;
  if (answer === undefined) return expected_md;
  const wordsOf = (id: string) => choices.find((choice) => choice.id === id)?.md ?? id;
  switch (kind) {
    case 'mcq':
      return wordsOf(textOf(answer));
    case 'multi':
      return itemsOf(answer).map(wordsOf).join(', ');
    case 'order':
      return itemsOf(answer).map(wordsOf).join(' → ');
    case 'truefalse':
      return truthOf(answer) ? 'True' : 'False';
    case 'numeric':
      return unit ? `${textOf(answer)} ${unit}` : textOf(answer);
    default:
      return textOf(answer, ', ');
  }
}
