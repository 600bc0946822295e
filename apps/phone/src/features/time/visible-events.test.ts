/*
 * Checks which of four events are shown, each but the first with one reason to be left out.
 */
import type { Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import { expect, test } from 'vitest';
import { visibleEvents } from './visible-events';

test('the calendar leaves out what its owner doesn’t go to', () => {
  const event = (id: string, more: Partial<CalendarEvent> = {}) => {
    const [start, end] = [new Date(10).toISOString(), new Date(20).toISOString()];
    return { id, calendarId: 'own', status: 'confirmed', start, end, ...more } as CalendarEvent;
  };
  const events = [
    event('shown'),
    event('hidden', { calendarId: 'hidden' }),
    event('cancelled', { status: 'cancelled' }),
    event('declined', { myResponse: 'declined' }),
  ];
  // The calendar 'own' isn't listed, and its events are shown all the same.
  const calendars = [{ id: 'hidden', visible: false } as Calendar];
  const shown = (showDeclined: boolean, from = 0) =>
    visibleEvents(events, { calendars, showDeclined }, [from, 100]).map(({ id }) => id);
  // The events last from 10 to 20, so a window that begins at 20 no longer touches them.
  expect([shown(false), shown(true), shown(true, 20)]).toEqual([['shown'], ['shown', 'declined'], []]);
});
