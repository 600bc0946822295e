// What a card shows of its countdown, after which the server allows the action by itself.

import { type AnswerTimerState, countdownSeconds, shownRemaining } from '@ruvo/client/chats/answer-timers';
import { tr, trf } from '#/i18n/lookup';

export interface TimerView {
  seconds: number;
  paused: boolean;
  /** It never allows by itself. */
  floor: boolean;
  /** Counts down even where everything else waits. */
  forced: boolean;
}

/** Null when nothing counts down. Only the server's word counts, for as long as it holds. */
export function cardTimerView(
  { enabled, holdMs, cards }: AnswerTimerState,
  readAt: number,
  requestId: string,
  now: number,
): TimerView | null {
  const card = cards.find(({ id }) => id === requestId);
  if (!card || !(enabled || card.forced)) return null;
  return {
    seconds: countdownSeconds(shownRemaining(card, readAt, holdMs, now)),
    paused: card.paused && now < readAt + holdMs,
    floor: Boolean(card.floor),
    forced: Boolean(card.forced),
  };
}

export function timerLabel({ floor, paused, seconds }: TimerView): string {
  if (floor) return tr('Waits for you');
  if (paused) return trf("Paused while you're here · allows once in {seconds} s if you leave", { seconds });
  return trf('Allows once in {seconds} s', { seconds });
}
