/*
 * Checks that a rating which was counted although its call failed isn't sent twice, while a
 * different one still goes out.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { Rating } from '@ruvo/learning/scheduler/ratings';
import { cardStateOr } from '@ruvo/learning/scheduler/scheduler';
import { beforeEach, expect, test } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { cardRater } from './rate-card';
import type { ReviewItem } from './review-session';

beforeEach(beginAccount);

const NOW = new Date('2026-03-04T11:00:00Z');

test.each<[string, second: Rating, counted: Rating[]]>([
  ['The same rating pressed again', 1, [1]],
  ['Another one', 3, [1, 3]],
])('%s after a failure counts as it was meant', async (_name, second, wanted) => {
  const counted: Rating[] = [];
  let state = cardStateOr(null, NOW);
  let isFaulty = true;
  const rate = cardRater({
    async review({ rating }) {
      // The rating counts before the error is thrown, as when only the reply gets lost.
      counted.push(rating);
      state = { ...state, reps: state.reps + 1 };
      if (isFaulty) throw new OstrelApiError(403, '', 'refused by something between');
      return { state } as never;
    },
    // The rater reads this after the failure. reps has grown, so a second 1 is taken as done,
    // while a 3 is sent on top of it.
    deck: async () => ({ states: { a: state }, cards: [] }) as never,
  });
  // Both calls need this very object, since the rater compares items by identity.
  const item = { card: { id: 'a' }, deckId: 'deck', state } as ReviewItem;
  await expect(rate(item, 1, 0, () => {})).rejects.toThrow('refused');
  isFaulty = false;
  expect(await rate(item, second, 0, () => {})).toEqual(state);
  expect(counted).toEqual(wanted);
});
