/*
 * Runs a review on screen: loads the due cards, holds the sitting that is under way and sends each
 * rating to the server. The loaded sitting is shown until a rating, `practice` or `goOn` puts
 * another in its place through `show`. A rating moves the queue on only after the server has
 * answered with the card's next state, so a failure leaves the same card in front.
 */
import type { Rating } from '@ruvo/learning/scheduler/ratings';
import { useEffect, useRef, useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { edu } from '#/features/learning/edu';
import { useEdu } from '#/features/learning/useEdu';
import { clock } from '#/platform/clock';
import { errorText } from '#/state/connection/error-text';
import { ostrel } from '#/state/connection/ostrel';
import { cardRater } from './rate-card';
import { afterRating, deckItems, type ReviewSession, startSession, toItems } from './review-session';

const MOST_CARDS = 50;
const TICKS = { 1: 'warn', 2: 'send', 3: 'send', 4: 'commit' } as const;
const serverDate = () => new Date(ostrel.serverTime.now());

/**
 * The counts may exceed the cards that were fetched: with 70 due and 50 loaded, the session's
 * `more` is 20.
 */
async function loadDue(deckId: string | undefined): Promise<ReviewSession> {
  const { cards, counts } = await edu.reviewDue({ deckId, limit: MOST_CARDS });
  return startSession(toItems(cards, serverDate()), counts.new + counts.learning + counts.review);
}

/** A review of one deck, or of every card that is due. */
export function useReview(deckId: string | undefined) {
  const due = useEdu(() => loadDue(deckId), { refocus: false });
  // The title can wait, and do without.
  const deck = useEdu(async () => (deckId ? edu.deck(deckId) : null), { refocus: false });
  const [begun, setBegun] = useState<ReviewSession | null>(null);
  const session = begun ?? due.data;
  const [error, setError] = useState<string | null>(null);
  const [flipped, setFlipped] = useState(false);
  const [rating, setRating] = useState(false);
  // A ref, since a second tap before the next render would still read the old `rating` state and
  // send the card twice.
  const isRating = useRef(false);
  const shownAt = useRef(0);
  const [rateCard] = useState(() => cardRater(edu));
  useEffect(() => {
    // Every new session restarts the time for its first card. Turning the card over doesn't, so
    // the duration covers both faces.
    if (session) shownAt.current = clock.elapsed();
  }, [session]);

  function show(next: ReviewSession) {
    setBegun(next);
    setFlipped(false);
    setError(null);
  }

  /** Learns all cards of the deck, due or not. */
  const practice = async (id: string) => show(startSession(deckItems(await edu.deck(id), serverDate())));

  const goOn = async () => show(await loadDue(deckId));

  /** Tells whether the server took it. */
  async function rate(value: Rating): Promise<boolean> {
    const item = session?.queue[0];
    if (!session || !item || isRating.current) return false;
    haptic[TICKS[value]]();
    isRating.current = true;
    setRating(true);
    // Taken before the request, so that waiting for the server isn't counted as thinking.
    const durationMs = Math.round(clock.elapsed() - shownAt.current);
    try {
      const state = await rateCard(item, value, durationMs, setError);
      const next = afterRating(session, value, state);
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

  return {
    session,
    title: deck.data?.title,
    error: error ?? due.error,
    flipped,
    rating,
    load: due.reload,
    practice,
    goOn,
    rate,
    flip: () => setFlipped(!flipped),
  };
}

export type Review = ReturnType<typeof useReview>;
