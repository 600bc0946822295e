/*
 * Checks the mark of a single choice before judging, after it, and when no expected answer is
 * given.
 */
import { expect, test } from 'vitest';
import { type ChoiceMark, choiceMark } from './choice-mark';

const judged = (correct: boolean, expected?: string) => ({ correct, expected, score: 0, max: 1 });

/**
 * "Rome, Italy" holds a comma and ends in another choice, so "Oslo, Rome, Italy" must be read as
 * two choices, leaving "Italy" unmarked.
 */
const CHOICES = ['x', 'y', 'z', 'Italy', 'Rome, Italy', 'Oslo', 'False'];

test.each<[words: string, isChosen: boolean, feedback: ReturnType<typeof judged> | null, mark: ChoiceMark]>([
  ['x', true, null, 'picked'],
  ['x', false, null, 'none'],
  ['x', true, judged(false, 'y'), 'wrong'],
  ['y', false, judged(false, 'y'), 'missed'],
  ['y', true, judged(false, 'x, y'), 'right'],
  ['Rome, Italy', true, judged(false, 'Oslo, Rome, Italy'), 'right'],
  ['Italy', false, judged(false, 'Oslo, Rome, Italy'), 'none'],
  ['Italy', true, judged(false, 'Rome, Italy'), 'wrong'],
  ['False', true, judged(true, 'False'), 'right'],
  ['x', true, judged(true), 'right'],
  ['x', true, judged(false), 'wrong'],
])('%s, chosen: %s', (words, isChosen, feedback, mark) => {
  expect(choiceMark(words, isChosen, feedback, CHOICES)).toBe(mark);
});
