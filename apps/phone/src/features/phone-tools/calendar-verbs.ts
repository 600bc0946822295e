/*
 * Lets the assistant read the calendar and add events to it. Both verbs get the phone's permission
 * before they touch any calendar, and bad arguments end them with an error. Creating also asks
 * `proceed` after its waits, so a call that has ended changes nothing more.
 */
import { addCalendar, askForCalendar, eventCalendars, eventsBetween } from '#/platform/calendar';
import { clock } from '#/platform/clock';
import { limitOf, optionalDate, optionalText, requiredText } from './arguments';
import type { RunVerb } from './handler';
import { permit } from './permit';

const HOUR_MS = 60 * 60 * 1000;
const WEEK_MS = 7 * 24 * HOUR_MS;
const USUAL_EVENTS = 50;

const later = (date: Date, ms: number) => new Date(date.getTime() + ms);

export const queryEvents: RunVerb = async (args, proceed) => {
  await permit(askForCalendar, 'calendar', proceed);
  const from = optionalDate(args.from) ?? new Date(clock.now());
  // The week counts from `from`, not from today: a call that names only 2027-01-10 gets events up
  // to January 17.
  const to = optionalDate(args.to) ?? later(from, WEEK_MS);
  const calendars = await eventCalendars();
  if (calendars.length === 0) return [];
  const titles = new Map(calendars.map(({ id, title }) => [id, title]));
  // Sorting comes before cutting, so a limit keeps the earliest events.
  return (await eventsBetween(calendars, from, to))
    .sort((a, b) => a.start.getTime() - b.start.getTime())
    .slice(0, limitOf(args.limit, USUAL_EVENTS))
    .map(({ id, calendarId, title, start, end, allDay, location }) => ({
      id,
      title,
      start: start.toISOString(),
      end: end.toISOString(),
      allDay,
      location,
      calendar: titles.get(calendarId) ?? null,
    }));
};

export const createEvent: RunVerb = async (args, proceed) => {
  await permit(askForCalendar, 'calendar', proceed);
  const start = optionalDate(args.start);
  const end = optionalDate(args.end);
  const title = requiredText(args, 'title');
  if (!start) throw new Error('invalid: start is required');

  const calendars = (await eventCalendars()).filter(({ takesEvents }) => takesEvents);
  // Asked here because the fallback below may add a calendar, which is a change already.
  proceed();
  const calendar =
    calendars.find(({ isPrimary }) => isPrimary) ??
    calendars[0] ??
    (await addCalendar('Ruvo AI', 'morvane', '#8B9CFF'));
  // Asked again because adding a calendar takes time, in which the call may have ended.
  proceed();
  const id = await calendar.add({
    title,
    start,
    end: end ?? later(start, HOUR_MS),
    location: optionalText(args.location),
    notes: optionalText(args.notes),
  });
  return { id, calendar: calendar.title };
};
