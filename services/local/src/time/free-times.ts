// Stretches of time in which nothing else happens.

import { addMinutes, atMinutes, dayAfter, hmToMin, startOfDay } from '@ruvo/client/time/days';
import type { CalendarEvent, CalendarSettings } from '@ruvo/protocol/time/calendar';

interface Wanted {
  durationMin: number;
  workingHoursOnly: boolean;
}

/**
 * A miss moves the next try on by this much.
 */
const STEP_MIN = 15;

/** One after another: none overlaps the one before. */
export function freeTimes(
  { workDays, workStart, workEnd }: CalendarSettings,
  events: readonly CalendarEvent[],
  from: number,
  to: number,
  { durationMin, workingHoursOnly }: Wanted,
): { start: string; end: string }[] {
  // All-day, cancelled and declined events block nothing. An invitation not yet answered does.
  const busy = events
    .filter(
      ({ allDay, status, myResponse }) => !allDay && status !== 'cancelled' && myResponse !== 'declined',
    )
    .map(({ start, end }) => [Date.parse(start), Date.parse(end)] as const);
  const times: { start: string; end: string }[] = [];
  for (let day = startOfDay(from); day < to; day = dayAfter(day)) {
    if (workingHoursOnly && !workDays.includes(new Date(day).getDay())) continue;
    const begins = workingHoursOnly ? hmToMin(workStart, 540) : 0;
    const ends = workingHoursOnly ? hmToMin(workEnd, 1020) : 1440;
    // For 60 minutes between 540 and 1020, the last start tried is 960.
    for (let minute = begins; minute + durationMin <= ends; ) {
      const start = atMinutes(day, minute);
      const end = addMinutes(start, durationMin);
      // Events may touch the stretch: one that is over at 10:00 leaves 10:00 free.
      const isFree =
        start >= from && end <= to && busy.every(([begun, over]) => end <= begun || start >= over);
      if (isFree) times.push({ start: new Date(start).toISOString(), end: new Date(end).toISOString() });
      // A hit jumps its whole length, so that stretches don't overlap. With an event from 9:30 to
      // 9:45, an hour tried from 9:00 on is first found at 9:45.
      minute += isFree ? durationMin : STEP_MIN;
    }
  }
  return times;
}
