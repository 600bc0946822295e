import { NUDGE_HORIZON_MS, type NudgeEvent } from '@ruvo/client/places/leave-nudges';
import { eventCalendars, eventsBetween, mayReadCalendar } from '#/platform/calendar';
import { findAddress } from './find-address';

const LOOKED_UP_MAX = 12;

/** What begins within a day at some address, from the phone's own calendars. */
export async function nextEvents(now: number): Promise<NudgeEvent[]> {
  if (!(await mayReadCalendar())) return [];
  const events = await eventsBetween(await eventCalendars(), new Date(now), new Date(now + NUDGE_HORIZON_MS));
  const ahead = events
    .map((event) => ({ ...event, startMs: event.start.getTime(), address: event.location?.trim() }))
    .filter(({ allDay, startMs, address }) => !allDay && startMs > now && address)
    .sort((a, b) => a.startMs - b.startMs)
    .slice(0, LOOKED_UP_MAX);
  const found: NudgeEvent[] = [];
  // One after the other: phones refuse many questions at once.
  for (const { id, title, startMs, address = '' } of ahead) {
    found.push({ id, title: title || 'Event', startMs, allDay: false, coords: await findAddress(address) });
  }
  return found;
}
