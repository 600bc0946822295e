// New events begin at a time that is likely to be meant.

import { addMinutes, atMinutes } from '@ruvo/client/time/days';
import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import type { NewEvent } from './event/event-draft';

const MORNING = 9 * 60;
const HALF_HOUR_MS = 30 * 60_000;

const atNine = (day: number) => atMinutes(day, MORNING);

/** In the morning of that day, or at the next half hour if that has passed. */
export const nextStart = (day: number, now: number) =>
  Math.max(atNine(day), Math.ceil(now / HALF_HOUR_MS) * HALF_HOUR_MS);

/** What was read out of a line. Without a time it begins in the morning of the day that is shown. */
export function eventFrom(
  text: string,
  draft: Partial<EventInput> | undefined,
  { day, defaultMin }: { day: number; defaultMin: number },
): NewEvent {
  const start = draft?.start ? Date.parse(draft.start) : atNine(day);
  const end = draft?.end ? Date.parse(draft.end) : addMinutes(start, draft?.durationMin ?? defaultMin);
  return { kind: 'new', start, end, title: draft?.title ?? text, draft };
}
