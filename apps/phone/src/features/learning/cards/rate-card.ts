// Tells the server how well a card was known. Each rating counts once, and none is taken for another.

import type { EduApi } from '@ruvo/client/learning/edu-api';
import type { Rating } from '@ruvo/learning/scheduler/ratings';
import { sure, type Tell, untilKnown } from '#/state/connection/sure';
import { type ReviewItem, stateFor } from './review-session';

/** The last rating that failed. It may still have arrived. */
interface Failed {
  item: ReviewItem;
  rating: Rating;
  /** How often the card had been rated before. */
  reps: number;
}

export function cardRater(calls: Pick<EduApi, 'review' | 'deck'>) {
  let failed: Failed | null = null;

  /** Gives what has become of the card. `tell` hears when nobody knows yet. */
  return async (item: ReviewItem, rating: Rating, durationMs: number, tell: Tell) => {
    const { card, deckId } = item;
    const stateNow = async () => stateFor(await calls.deck(deckId), card.id);
    const send = async () => (await calls.review({ cardId: card.id, rating, durationMs })).state;
    let { reps } = item.state;
    const before = failed?.item === item ? failed : null;
    try {
      if (before) {
        const now = await stateNow();
        if (now && now.reps > before.reps && before.rating === rating) return now;
        reps = now?.reps ?? reps;
      }
      const counted = async () => {
        const now = await stateNow();
        return now && now.reps > reps ? now : undefined;
      };
      return await untilKnown(sure(send, counted, { again: true }), tell);
    } catch (error) {
      failed = { item, rating, reps };
      throw error;
    }
  };
}
