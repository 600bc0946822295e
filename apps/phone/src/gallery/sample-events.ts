/*
 * Builds calendar events around one fixed Wednesday, 12 May 2027, so that the calendar looks the
 * same whenever it is opened. Each event is placed by its distance in days from that date, its
 * hour and its length in minutes; whole-day events go through the same builder and add their
 * dates.
 */
import { addDays, addMinutes, atMinutes, dayKey, startOfDay } from '@ruvo/client/time/days';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';

/** A Wednesday without a change of clocks. */
export const SAMPLE_DAY = startOfDay(new Date(2027, 4, 12));

export const sampleEvent = (
  title: string,
  [day, hour, minutes]: [day: number, hour: number, minutes: number],
  more: Partial<CalendarEvent> = {},
): CalendarEvent => {
  // Hours may be fractions: 9.5 becomes 570 minutes, which is 9:30.
  const start = atMinutes(addDays(SAMPLE_DAY, day), hour * 60);
  const end = addMinutes(start, minutes);
  // The id joins title and day, so two events with the same title on one day need an id of their
  // own.
  return {
    id: `${title} ${day}`,
    title,
    start: new Date(start).toISOString(),
    end: new Date(end).toISOString(),
    allDay: false,
    calendarId: 'own',
    provider: 'google',
    providerEventId: null,
    htmlLink: null,
    notes: null,
    location: null,
    conferenceUrl: null,
    tz: null,
    recurrence: null,
    recurringEventId: null,
    originalStart: null,
    status: 'confirmed',
    attendees: [],
    organizer: null,
    myResponse: null,
    reminders: null,
    color: null,
    source: 'user',
    syncState: 'synced',
    editable: true,
    updatedAt: '2027-05-01T08:00:00.000Z',
    ...more,
  };
};

/**
 * The end date is the day after the last one: three days from 12 May end on 15 May.
 */
const allDay = (title: string, day: number, days: number) =>
  sampleEvent(title, [day, 0, days * 1440], {
    allDay: true,
    startDate: dayKey(addDays(SAMPLE_DAY, day)),
    endDate: dayKey(addDays(SAMPLE_DAY, day + days)),
  });

/**
 * Not sorted by time. Budget and Layout review overlap from 11:00 to 11:30.
 */
export const SAMPLE_EVENTS: CalendarEvent[] = [
  allDay('Summer issue week', 0, 3),
  allDay('Bins', 1, 1),
  sampleEvent('Stand-up', [0, 9.5, 15], { recurringEventId: 'stand-up' }),
  sampleEvent('Cover workshop with everybody who has an opinion', [0, 10, 120], { location: 'Studio 3' }),
  sampleEvent('Planning', [0, 13, 60], {
    myResponse: 'needsAction',
    conferenceUrl: 'https://meet.example/1',
  }),
  sampleEvent('Budget', [1, 10, 90], { syncState: 'pending' }),
  sampleEvent('Layout review', [1, 11, 60], { conferenceUrl: 'https://meet.example/2' }),
  sampleEvent('', [1, 13, 60], { syncState: 'error' }),
  sampleEvent('Lunch with Ana', [2, 12, 90], { location: 'Café Morgenrot', editable: false }),
  sampleEvent('Interview', [2, 9, 30]),
];
