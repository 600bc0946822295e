// New events begin at a time that is likely to be meant.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { addMinutes, atMinutes, fromDayKey } from '@ruvo/client/time/days';
import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import type { NewEvent } from './event/event-draft';

const MORNING = 9 * 60;
const HALF_HOUR_MS = 30 * 60_000;

const isoOf = (time: number) => new Date(time).toISOString();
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
  const first = draft?.startDate ? fromDayKey(draft.startDate) : day;
  const start = draft?.start ?? isoOf(atNine(first));
  const end = draft?.end ?? isoOf(addMinutes(Date.parse(start), draft?.durationMin ?? defaultMin));
  const span = eventSpan({ allDay: false, ...draft, start, end });
  return { kind: 'new', ...span, title: draft?.title ?? text, draft };
}
