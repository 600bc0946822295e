import type { Rating } from '@ruvo/learning/scheduler/ratings';
import { useEffect, useRef, useState } from 'react';
import { haptics } from '#/design/buttons/haptic';
import { invalidateEduCard } from '#/features/learning/card-cache';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';
import { afterRating, deckItems, type ReviewSession, startSession, toItems } from './review-session';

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
  const loads = useRef(0);
  const shownAt = useRef(0);

  function show(next: ReviewSession) {
    setSession(next);
    setFlipped(false);
    setError(null);
    shownAt.current = clock.elapsed();
  }

  async function load(all = false) {
    loads.current += 1;
    const own = loads.current;
    const isNewest = () => own === loads.current;
    setError(null);
    const deck = deckId ? edu.deck(deckId) : null;
    // The title can wait, and do without.
    deck?.then(
      ({ title }) => isNewest() && setTitle(title),
      () => {},
    );
    try {
      const items =
        all && deck
          ? deckItems(await deck, nowDate())
          : toItems((await edu.reviewDue({ deckId, limit: MOST_CARDS })).cards, nowDate());
      if (isNewest()) show(startSession(items));
    } catch (failure) {
      if (isNewest()) setError(errorText(failure));
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the screen shows one deck for as long as it lives
  useEffect(() => {
    void load();
    return () => {
      loads.current += 1;
    };
  }, []);

  /** Tells whether the server took it. */
  async function rate(value: Rating): Promise<boolean> {
    const item = session?.queue[0];
    if (!session || !item || isRating.current) return false;
    const account = accountSignal();
    void haptics[TICKS[value]]();
    isRating.current = true;
    setRating(true);
    try {
      const durationMs = Math.round(clock.elapsed() - shownAt.current);
      const { state } = await edu.review({ cardId: item.card.id, rating: value, durationMs });
      if (account.aborted) return false;
      const next = afterRating(session, value, state, nowDate());
      if (next.queue.length === 0) void haptics.success();
      invalidateEduCard('deck', item.deckId);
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

  return { session, title, error, flipped, rating, load, rate, flip: () => setFlipped(!flipped) };
}

export type Review = ReturnType<typeof useReview>;
