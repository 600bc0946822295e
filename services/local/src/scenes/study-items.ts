/*
 * Sends messages whose Markdown links lead to learning items, each made from a kind and an id that
 * the learning modules define. `studyItems` also changes the account's study, while `gradedWork`
 * does nothing but speak.
 */
import { type EduLinkKind, eduLink } from '@ruvo/protocol/learning/edu-link';
import { SLOPES_ID, SPELLING_ID } from '../learning/homework';
import { DECK_ID, NOTES_ID, PLAN_ID, QUIZ_ID, SET_ID, TEST_ID } from '../learning/material';
import { studyOf } from '../learning/study';
import type { Scene } from './scene';

/**
 * The kind has to fit the id, and the type checks only the kind: a quiz id passed with `deck`
 * would still compile.
 */
const link = (words: string, kind: EduLinkKind, id: string) => `[${words}](${eduLink(kind, id)})`;

export const studyItems: Scene = {
  cue: 'physics exam',
  shows: 'a study set with its quiz, cards, notes, test and plan',
  play: async (ruvo) => {
    // Set before the message goes out, so that the study already counts as made when its links
    // appear.
    studyOf(ruvo.account).isMade = true;
    await ruvo.say(`I made a study set from your chapter: ${link('Forces and motion', 'set', SET_ID)}

Begin with what you still know. ${link('Check yourself: forces', 'quiz', QUIZ_ID)}

Then learn the words, ten minutes a day. ${link('Words about forces', 'deck', DECK_ID)}

When something is unclear, read it up in the ${link('notes', 'notes', NOTES_ID)}.

- ${link('Practice test', 'test', TEST_ID)}
- ${link('Your plan until the exam', 'plan', PLAN_ID)}`);
  },
};

export const gradedWork: Scene = {
  cue: 'worksheets',
  shows: 'worksheets that are graded',
  play: (ruvo) =>
    ruvo.say(`I graded what your class handed in. ${link('Lines and slopes', 'assignment', SLOPES_ID)}

And these are for you alone. ${link('Spelling test', 'batch', SPELLING_ID)}`),
};
