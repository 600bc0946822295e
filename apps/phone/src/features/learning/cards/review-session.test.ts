/*
 * Checks the sitting's queue, its totals and the cutting of gap texts, with every time counted
 * from one fixed moment so that no result depends on the clock. Decks are spelled as strings in
 * which each letter is a card, and the queue is read back as a string, so an expected order can be
 * compared at a glance.
 */
import { newCardState } from '@ruvo/learning/scheduler/scheduler';
import { expect, test } from 'vitest';
import {
  afterRating,
  clozeFaces,
  deckDueCount,
  deckItems,
  progress,
  type ReviewSession,
  startSession,
  summary,
} from './review-session';

const NOW = new Date('2026-03-04T12:00:00Z');
/**
 * The interval from `lastReview` to `due` is exactly `minutes`, which is what decides whether a
 * card returns.
 */
const dueIn = (minutes: number) => ({
  ...newCardState(NOW),
  due: new Date(NOW.getTime() + minutes * 60_000).toISOString(),
  lastReview: NOW.toISOString(),
});
const deckOf = (ids: string) => ({
  id: 'deck',
  title: '',
  cards: [...ids].map((id) => ({
    id,
    kind: 'basic' as const,
    front_md: id,
    back_md: '',
    suspended: id === 'x',
  })),
});
const sessionOf = (ids: string) => startSession(deckItems(deckOf(ids), NOW));
const left = ({ queue }: ReviewSession) => queue.map(({ card }) => card.id).join('');

test('a card that is soon due again comes back in the same sitting', () => {
  const all = sessionOf('abcde');
  const after = (session: ReviewSession, minutes: number) => afterRating(session, 1, dueIn(minutes));
  expect(left(after(all, 1))).toBe('bcdae');
  expect(progress(after(all, 1))).toBe(0);
  expect(left(after(all, 2 * 24 * 60))).toBe('bcde');
  expect(progress(after(all, 2 * 24 * 60))).toBe(0.2);
  expect([left(after(sessionOf('ab'), 10)), left(after(sessionOf('a'), 10))]).toEqual(['ba', 'a']);
  // The limit is exclusive: at 20 minutes the card leaves, at 19.99 it is put back behind three
  // others.
  expect([left(after(all, 20)), left(after(all, 19.99))]).toEqual(['bcde', 'bcdae']);
});

test('a sitting adds up its cards and ratings', () => {
  let session = sessionOf('a');
  // Three short intervals keep the only card in the queue. The long one then ends the sitting, and
  // the rating 2 counts neither as again nor as good.
  for (const rating of [1, 1, 2] as const) session = afterRating(session, rating, dueIn(1));
  expect(summary(afterRating(session, 3, dueIn(9999)))).toEqual({ reviewed: 1, again: 2, good: 1 });
  expect(progress(sessionOf(''))).toBe(1);
});

test('cards that were set aside are left out', () => {
  expect(left(sessionOf('axb'))).toBe('ab');
  // Only `b` counts: it has no state yet, `a` is due in five minutes and `x` is suspended.
  expect(deckDueCount({ ...deckOf('axb'), states: { a: dueIn(5) } }, NOW)).toBe(1);
});

test('a text with gaps has two faces', () => {
  expect(clozeFaces('{{c1::Paris::city}} lies on the {{c2::Seine}}.')).toEqual({
    front: '[city] lies on the […].',
    back: '**Paris** lies on the **Seine**.',
  });
  const formula = String.raw`$\frac{x}{2^{1}}$`;
  expect(
    clozeFaces(`Half is {{c1::${formula}::a fraction}}, {{c2::{open}} and {{c3::never\nclosed}}`),
  ).toEqual({
    front: 'Half is [a fraction], […] and {{c3::never\nclosed}}',
    back: `Half is **${formula}**, **{open** and {{c3::never\nclosed}}`,
  });
});
