/*
 * Reviews one flashcard by swiping and the next by button, then compares what the service
 * recorded: the swipe to the right counts as rating 3, Easy as 4.
 */
import { DECK_ID } from '@ruvo/local-service/learning/material';
import { expect, signIn, test } from './app';

test('a flashcard is turned, and swiped away once its answer was seen', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink(`ruvo://learn/review?deckId=${DECK_ID}`);
  await phone.press('Question side. Tap to flip. What does inertia mean?');
  const answer = 'Answer side. Tap to flip back. Things keep moving as they do until a force changes that.';
  // True means that something followed the finger, so the swipe wasn't lost on a card that stands
  // still.
  expect(await phone.drag(answer, [160, 0])).toBe(true);
  await phone.see('Tap the card to flip');
  await phone.press('Show answer');
  await phone.press(/^Easy/);
  await phone.see('2 of 10');
  expect((await control.learned()).reviews).toEqual([
    { cardId: 'card-1', rating: 3 },
    { cardId: 'card-2', rating: 4 },
  ]);
});
