import type { Rating } from '@ruvo/learning/scheduler/ratings';
import { useEffect, useRef, useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';
import {
  afterRating,
  deckItems,
  type ReviewItem,
  type ReviewSession,
  startSession,
  stateFor,
  toItems,
} from './review-session';

const MOST_CARDS = 50;
const TICKS = { 1: 'warn', 2: 'send', 3: 'send', 4: 'commit' } as const;
const nowDate = () => new Date(clock.now());

/** A review of one deck, or of every card that is due. */
export function useReview(deckId: string | undefined) {
  const [session, setSession] = useState<ReviewSession | null>(null);
  const [title, setTitle] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [flipped, setFlipped] = useState(false);
  const [rating, setRating] = useState(false);
  const isRating = useRef(false);
  const shownAt = useRef(0);
  /** Its rating failed, or only the answer to it got lost. */
  const unsure = useRef<ReviewItem>(null);

  function show(next: ReviewSession) {
    setSession(next);
    setFlipped(false);
    setError(null);
    shownAt.current = clock.elapsed();
  }

  async function load() {
    setError(null);
    // The title can wait, and do without.
    if (deckId)
      edu.deck(deckId).then(
        (deck) => setTitle(deck.title),
        () => {},
      );
    try {
      const { cards } = await edu.reviewDue({ deckId, limit: MOST_CARDS });
      show(startSession(toItems(cards, nowDate())));
    } catch (failure) {
      setError(errorText(failure));
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the screen shows one deck for as long as it lives
  useEffect(() => void load(), []);

  /** Learns all cards of the deck, due or not. */
  const practice = async (id: string) => show(startSession(deckItems(await edu.deck(id), nowDate())));

  /** Tells whether the server took it. */
  async function rate(value: Rating): Promise<boolean> {
    const item = session?.queue[0];
    if (!session || !item || isRating.current) return false;
    const account = accountSignal();
    haptic[TICKS[value]]();
    isRating.current = true;
    setRating(true);
    try {
      const durationMs = Math.round(clock.elapsed() - shownAt.current);
      const counted = unsure.current === item ? await countedState(item) : null;
      unsure.current = item;
      const state = counted ?? (await edu.review({ cardId: item.card.id, rating: value, durationMs })).state;
      if (account.aborted) return false;
      const next = afterRating(session, value, state, nowDate());
      if (next.queue.length === 0) haptic.success();
      show(next);
      return true;
    } catch (failure) {
      setError(errorText(failure));
      return false;
    } finally {
      isRating.current = false;
      setRating(false);
    }
  }

  return { session, title, error, flipped, rating, load, practice, rate, flip: () => setFlipped(!flipped) };
}

/** What a rating has made of the card, if it had arrived after all: it must not count twice. */
async function countedState({ card, deckId, state }: ReviewItem) {
  const now = stateFor(await edu.deck(deckId), card.id);
  return now && now.reps > state.reps ? now : null;
}

export type Review = ReturnType<typeof useReview>;
