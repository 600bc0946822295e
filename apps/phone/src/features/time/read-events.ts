// Events as the server tells them.

import { isRefusal, nonsense } from '@ruvo/client/calls/errors';
import { readRows } from '@ruvo/client/calls/read-rows';
import { addDays } from '@ruvo/client/time/days';
import { seriesOf } from '@ruvo/client/time/event-series';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { ostrel } from '#/state/connection/ostrel';

const isTime = (value: unknown) => isText(value) && !Number.isNaN(Date.parse(value));

export function parseEvent(value: unknown): CalendarEvent | null {
  const { id, title, start, end, attendees } = recordOf(value);
  const isEvent = isText(id) && typeof title === 'string' && isTime(start) && isTime(end);
  return isEvent ? ({ ...recordOf(value), attendees: listOf(attendees) } as unknown as CalendarEvent) : null;
}

/** What the service has for an id. A single event that was made to repeat has left its id to its series. */
export async function eventOrSeries(id: string): Promise<CalendarEvent | undefined> {
  const answer = await ostrel.time.event(id).catch((error) => {
    if (!isRefusal(error, 404)) throw error;
  });
  const event = parseEvent(answer);
  // What nobody can read isn't gone.
  if (!event && answer !== undefined) throw nonsense();
  return event ?? undefined;
}

/** It stands for many events, and is none itself. */
export const isSeries = (event: CalendarEvent) =>
  !!event.recurrence?.length && !event.originalStart && seriesOf(event) === null;

/** Those around it, so many days before and after. */
export async function eventsNear(
  { start, end }: Pick<CalendarEvent, 'start' | 'end'>,
  days = 1,
): Promise<CalendarEvent[]> {
  const [from, to] = [addDays(Date.parse(start), -days), addDays(Date.parse(end), days)];
  const range = { from: new Date(from).toISOString(), to: new Date(to).toISOString() };
  return readRows((await ostrel.time.events(range)).events, parseEvent);
}
