// Judges an answer to a question, alike on the phone and on the server.

import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import {
  choiceId,
  expectedText,
  isList,
  itemsOf,
  pieces,
  type Response,
  textOf,
  truthOf,
} from './answer-key';
import { mathListEquivalent } from './math-equivalence';
import { withoutName } from './named-value';
import { parseNumber } from './parse-number';
import { sameNumber, sameText } from './same-text';
import { isSameUnit } from './units';

export interface AnswerResult {
  correct: boolean;
  score: number;
  max: number;
  explanation_md?: string;
  expected?: string;
  feedback_md?: string;
  /** It matches no key, and a person or the assistant has to judge it. */
  needsJudge?: true;
}

/**
 * What a check returns before points come in. The share may fall below 0 or be a fraction, and
 * checkAnswer turns it into a score.
 */
interface Verdict {
  /** The share of the points that it earns. */
  share: number;
  feedback?: string;
  needsJudge?: true;
}

const verdict = (isRight: boolean): Verdict => ({ share: isRight ? 1 : 0 });
const wrong = (feedback: string): Verdict => ({ share: 0, feedback });

/**
 * Keeps two decimals: a third of one point is 0.33.
 */
export const rounded = (points: number) => Math.round(points * 100) / 100;

const CHECKS: Record<QuizQuestion['kind'], (question: QuizQuestion, response: Response) => Verdict> = {
  // Of a list only the first item counts, and an empty list is judged as empty text.
  mcq: ({ answer, choices }, response) =>
    verdict(choiceId(isList(response) ? (response[0] ?? '') : textOf(response), choices) === textOf(answer)),
  multi: checkMulti,
  truefalse: checkTruth,
  fill: checkFill,
  numeric: checkNumber,
  math: checkMath,
  order: checkOrder,
  short: checkShort,
};

/** Undefined for a kind that nobody knows yet. */
export function checkAnswer(question: QuizQuestion, response: Response): AnswerResult | undefined {
  // A stored question may carry a kind that the type doesn't list. The own-property test also
  // keeps a kind like "constructor" from finding something inherited.
  const check = Object.hasOwn(CHECKS, question.kind) ? CHECKS[question.kind] : undefined;
  if (!check) return undefined;
  const { points: max = 1, explanation_md } = question;
  const { share, feedback, needsJudge } = check(question, response);
  const expected = expectedText(question);
  // Only a full share is correct. The clamp comes before the points, so a share of -1/3 scores 0,
  // and 2/3 of 2 points gives 1.33.
  return {
    correct: share >= 1,
    score: rounded(Math.min(1, Math.max(0, share)) * max),
    max,
    ...(explanation_md && { explanation_md }),
    ...(expected !== undefined && { expected }),
    ...(feedback && { feedback_md: feedback }),
    ...(needsJudge && { needsJudge }),
  };
}

function checkMulti({ answer, choices }: QuizQuestion, response: Response): Verdict {
  const key = new Set(itemsOf(answer));
  // Duplicates go after the choices have become ids, so one choice given in two ways counts once.
  const given = [...new Set(itemsOf(response).map((item) => choiceId(item, choices)))];
  const right = given.filter((id) => key.has(id)).length;
  const missed = given.length - right;
  if (right === key.size && missed === 0) return verdict(true);
  // Each wrong pick cancels a right one, so ticking everything doesn't pay. With three right
  // choices, two right and one wrong earn 1/3.
  return {
    share: key.size > 0 ? (right - missed) / key.size : 0,
    feedback:
      missed > 0 ? 'Some of your choices are not correct.' : 'You missed at least one correct choice.',
  };
}

function checkTruth({ answer }: QuizQuestion, response: Response): Verdict {
  const given = truthOf(isList(response) ? response[0] : response);
  // An answer that can't be read as true or false gets a hint instead of a bare "wrong".
  return given === null ? wrong('Answer True or False.') : verdict(given === truthOf(answer));
}

function checkFill({ answer, accept = [] }: QuizQuestion, response: Response): Verdict {
  // The accepted texts belong to no particular blank: each of them counts for every blank.
  const matches = (key: string, given: string) => [key, ...accept].some((text) => sameText(text, given));
  const keys = isList(answer) ? answer : [textOf(answer)];
  const [only = ''] = keys;
  if (keys.length <= 1) return verdict(matches(only, textOf(response, ' ')));
  const rightOf = (given: readonly string[]) =>
    keys.filter((key, blank) => given[blank] !== undefined && matches(key, given[blank])).length;
  // Separate fields already say which text belongs to which blank, so nothing has to be split.
  if (isList(response)) return { share: rightOf(response) / keys.length };
  const text = textOf(response);
  // "does not eat" has both "does not" and "eat".
  if (sameText(keys.join(', '), text)) return verdict(true);
  // Only the loose separators pour surplus pieces into the last blank. After a strict one like ";"
  // each piece keeps its own place.
  const partings = [
    pieces(text, SEPARATOR),
    ...LOOSE_SEPARATORS.map((between) => sharedOut(pieces(text, between), keys.length)),
  ];
  return { share: Math.max(...partings.map(rightOf)) / keys.length };
}

/** How several words may share one field. Whatever earns the most was meant: "3,5 4" are two numbers. */
const SEPARATOR = /[;；؛|]/;
/**
 * A comma followed by a blank leaves decimal commas whole: "3,5, 4" gives "3,5" and "4". Joining
 * words need a blank on both sides, so "sand" stays in one piece.
 */
const LOOSE_SEPARATORS = [/[,，،、]/, /[,،]\s+/, /\s+/, /[,，،、/&]|\s(?:and|und|et|y|e|en|och|ve|dan|и)\s/i];

/** The last blank takes what is left over: "is going to" isn't "is" and "going". */
const sharedOut = (parts: readonly string[], blanks: number) => [
  ...parts.slice(0, blanks - 1),
  parts.slice(blanks - 1).join(' '),
];

/** "3,142" is a little more than 3, or some thousands. */
const ONE_COMMA = /^([^.,]*),([^.,]*)$/;

function checkNumber({ answer, unit, tolerance }: QuizQuestion, response: Response): Verdict {
  const key = typeof answer === 'number' ? answer : parseNumber(textOf(answer))?.value;
  if (key === undefined || !Number.isFinite(key)) return wrong('This question has no numeric answer key.');
  // Slack for binary fractions: 0.4 - 0.3 comes out slightly above 0.1 and would miss a tolerance
  // of 0.1. It shrinks with keys below 1, so that it can't swamp a tiny one.
  const rounding = 1e-12 * Math.min(1, Math.abs(key) || 1);
  const isRight = (value: number) =>
    tolerance === undefined ? sameNumber(key, value) : Math.abs(value - key) <= tolerance + rounding;
  const text = withoutName(textOf(response));
  // "3,142" is read as 3142 and as 3.142, and the reading that fits the key wins.
  const readings =
    typeof response === 'number'
      ? [{ value: response, unit: '' }]
      : [text, text.replace(ONE_COMMA, '$1.$2')].map(parseNumber);
  const given = readings.find((reading) => reading && isRight(reading.value)) ?? readings[0];
  if (!given) return wrong('Enter a number, like 3.5, 1/2 or 2.1e-3.');
  // Units are checked before the value, so a right number with a wrong unit earns nothing. A
  // number without a unit passes.
  if (given.unit && unit && !isSameUnit(unit, given.unit)) {
    return wrong(`Check your units: the answer is in ${unit}.`);
  }
  // A percent sign is let through and changes nothing: "50%" counts as 50.
  if (given.unit && !unit && given.unit !== '%') return wrong("This answer doesn't take a unit.");
  return verdict(isRight(given.value));
}

function checkMath({ answer, accept = [] }: QuizQuestion, response: Response): Verdict {
  const given = textOf(response, ', ');
  if (!given.trim()) return wrong('Enter an answer.');
  const outcomes = [textOf(answer, ', '), ...accept].map((key) => mathListEquivalent(key, given));
  if (outcomes.some(({ equivalent }) => equivalent)) return verdict(true);
  // Relies on the wording that math-equivalence gives to an unreadable answer. Errors about the
  // key itself don't reach the learner this way.
  const unread = outcomes.find(({ error }) => error?.startsWith("Couldn't read"));
  return unread?.error ? wrong(unread.error) : verdict(false);
}

function checkOrder({ answer, choices }: QuizQuestion, response: Response): Verdict {
  const key = itemsOf(answer);
  const given = itemsOf(response).map((item) => choiceId(item, choices));
  // Counts exact places: a, c, b, d against a, b, c, d has 2 of 4 right and earns half.
  const right = key.filter((id, place) => given[place] === id).length;
  if (right === key.length && given.length === key.length) return verdict(true);
  return {
    share: key.length > 0 ? right / key.length : 0,
    feedback: `${right} of ${key.length} in the right place.`,
  };
}

function checkShort({ answer, accept = [] }: QuizQuestion, response: Response): Verdict {
  const keys = typeof answer === 'string' ? [answer, ...accept] : accept;
  const given = textOf(response, ' ');
  // Without a match the 0 is no final judgement, which is what needsJudge tells the caller.
  return keys.some((key) => sameText(key, given)) ? verdict(true) : { share: 0, needsJudge: true };
}
