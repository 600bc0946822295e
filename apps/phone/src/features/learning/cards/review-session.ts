// One sitting with flashcards: which come, in which order, and what it adds up to. The server schedules them.

import { formatInterval } from '@ruvo/learning/scheduler/intervals';
import { RATINGS, type Rating } from '@ruvo/learning/scheduler/ratings';
import { cardStateOr, isDue, preview } from '@ruvo/learning/scheduler/scheduler';
import type { CardState } from '@ruvo/protocol/learning/card-state';
import type { DueCards, StudyCard, StudyDeck } from '@ruvo/protocol/learning/study-answers';
import { withUnits } from '#/i18n/duration-text';

export interface ReviewItem {
  card: StudyCard;
  deckId: string;
  state: CardState;
}

export interface ReviewSession {
  /** The first one is on screen. */
  queue: readonly ReviewItem[];
  /** Every rating that was given. */
  done: readonly { cardId: string; rating: Rating }[];
  /** How many cards there were at the start. */
  total: number;
  /** How many more were due than come in one sitting. */
  more: number;
}

/** A card that is due again this soon comes back in the same sitting… */
const REQUEUE_MS = 20 * 60_000;
/** …after so many others. */
const CARDS_BETWEEN = 3;

export const toItems = (rows: DueCards['cards'], now: Date): ReviewItem[] =>
  rows.map(({ card, deckId, state }) => ({ card, deckId, state: cardStateOr(state, now) }));

const inUse = ({ cards }: StudyDeck) => cards.filter(({ suspended }) => !suspended);

/** Null for a card that was never reviewed. */
export const stateFor = ({ states }: StudyDeck, cardId: string): CardState | null => states?.[cardId] ?? null;

/** All of a deck's cards, due or not. */
export const deckItems = (deck: StudyDeck, now: Date): ReviewItem[] =>
  toItems(
    inUse(deck).map((card) => ({ card, deckId: deck.id, state: stateFor(deck, card.id) })),
    now,
  );

export const deckDueCount = (deck: StudyDeck, now: Date): number =>
  inUse(deck).filter(({ id }) => isDue(stateFor(deck, id), now)).length;

export const startSession = (items: readonly ReviewItem[], due = 0): ReviewSession => ({
  queue: items,
  done: [],
  total: items.length,
  more: Math.max(0, due - items.length),
});

/** Both times are the server's. */
const intervalOf = ({ due, lastReview }: CardState) => Date.parse(due) - Date.parse(lastReview ?? '');

/** `next` is what the server made of the rating. */
export function afterRating(session: ReviewSession, rating: Rating, next: CardState): ReviewSession {
  const [item, ...queue] = session.queue;
  if (!item) return session;
  if (intervalOf(next) < REQUEUE_MS) {
    queue.splice(CARDS_BETWEEN, 0, { ...item, state: next });
  }
  return { ...session, queue, done: [...session.done, { cardId: item.card.id, rating }] };
}

const cardsIn = (queue: ReviewSession['queue']) => new Set(queue.map(({ card }) => card.id)).size;

/** How many cards are through. One that came back isn't. */
export const cardsDone = ({ queue, total }: ReviewSession): number => Math.max(0, total - cardsIn(queue));

export const progress = (session: ReviewSession): number =>
  session.total === 0 ? 1 : cardsDone(session) / session.total;

export const summary = ({ done }: ReviewSession) => ({
  reviewed: new Set(done.map(({ cardId }) => cardId)).size,
  again: done.filter(({ rating }) => rating === 1).length,
  good: done.filter(({ rating }) => rating >= 3).length,
});

/** When the card would come back after each rating. */
export function intervalLabels({ card, state }: ReviewItem, now: Date): Record<Rating, string> {
  const outcomes = preview(state, now, { seed: card.id });
  return Object.fromEntries(
    RATINGS.map((rating) => [rating, withUnits(formatInterval(outcomes[rating].intervalMs))]),
  ) as Record<Rating, string>;
}

const GAP_START = /\{\{c\d+::/g;

/** Where the gap that begins there is closed, -1 if not in its line. Formulas in it have braces of their own. */
function gapEnd(text: string, from: number): number {
  const [line = ''] = text.slice(from).split('\n', 1);
  let depth = 0;
  for (const { 0: sign, index } of line.matchAll(/\\.|\{|\}/g)) {
    if (sign === '{') depth += 1;
    else if (sign === '}' && depth > 0) depth -= 1;
    else if (sign === '}' && line[index + 1] === '}') return from + index;
  }
  const end = line.indexOf('}}');
  return end < 0 ? end : from + end;
}

function withGaps(text: string, shown: (answer: string, hint: string) => string): string {
  let result = '';
  let done = 0;
  for (const { 0: start, index } of text.matchAll(GAP_START)) {
    const from = index + start.length;
    const end = index < done ? -1 : gapEnd(text, from);
    if (end < 0) continue;
    const [answer = '', ...hint] = text.slice(from, end).split('::');
    result += text.slice(done, index) + shown(answer, hint.join('::'));
    done = end + 2;
  }
  return result + text.slice(done);
}

/** A text with gaps, and the same filled in. */
export const clozeFaces = (text: string) => ({
  front: withGaps(text, (_answer, hint) => `[${hint || '…'}]`),
  back: withGaps(text, (answer) => `**${answer}**`),
});
