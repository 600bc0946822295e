/*
 * Checks the name and the first message that buildContinue makes for the next chat.
 */
import { continuedFrom } from '@ruvo/client/transcript/markers';
import { emptyAnswer, userTurn } from '@ruvo/client/transcript/new-turns';
import { expect, test } from 'vitest';
import { buildContinue } from './continue-chat';

const answer = emptyAnswer();
const turns = [userTurn('We want to go to Lisbon'), emptyAnswer(), userTurn('Which hotel?'), answer];

// The rows: a plain title, a blank one that gives way to the last question, and 70 letters that
// are cut to 60 before the ending is added.
test.each([
  ['Lisbon', 'Lisbon (continued)'],
  ['  ', 'Which hotel? (continued)'],
  ['A'.repeat(70), `${'A'.repeat(60)} (continued)`],
])('a chat called "%s" goes on as "%s"', (title, name) => {
  const continuation = buildContinue(turns, answer.id, title);
  expect(continuation?.title).toBe(name);
  expect(continuedFrom(continuation?.text)).toMatchObject({
    text: 'Which hotel?',
    summary: expect.stringContaining('We want to go to Lisbon'),
  });
});

// An answer without a question before it leaves nothing to take up.
test('nothing was asked', () => {
  expect(buildContinue([answer], answer.id)).toBeNull();
});
