// What wasn't urgent during quiet hours, in the order in which it came.

import { listOf } from '@ruvo/protocol/values/json-record';
import { inQuietHours, isUrgent, type QuietHours } from './quiet-hours';

export interface Nudge {
  id: string;
  kind: string;
  title: string;
  body?: string;
  /** Epoch milliseconds. */
  createdAt: number;
  /** What the notification carried that it stands for. */
  about?: unknown;
}

export const MAX_HELD = 20;
export const MAX_HELD_AGE_MS = 24 * 60 * 60 * 1000;

export const parseHeld = (stored: unknown): readonly Nudge[] => listOf(stored) as Nudge[];

/** Another one with the same id takes the place of the first. */
export const hold = (held: readonly Nudge[], nudge: Nudge): readonly Nudge[] =>
  [...held.filter(({ id }) => id !== nudge.id), nudge].slice(-MAX_HELD);

/** Parts those whose time has come from those that wait on. What is too old is in neither list. */
export function release(held: readonly Nudge[], moment: Date, quiet: QuietHours) {
  const isQuiet = inQuietHours(moment, quiet);
  const fresh = held.filter(({ createdAt }) => moment.getTime() - createdAt <= MAX_HELD_AGE_MS);
  const isDue = ({ kind }: Nudge) => !isQuiet || isUrgent(kind);
  return { due: fresh.filter(isDue), held: fresh.filter((nudge) => !isDue(nudge)) };
}
