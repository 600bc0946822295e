/*
 * Checks how events become form drafts and how drafts become what the server is sent. Events and
 * requests for new ones are built from small helpers around one lunch hour, turned into drafts by
 * draftOf, edited by spreading changes over them, and sent through inputOf or patchOf. The patch
 * table matters most: it holds the rule that only edited fields are sent.
 */
import { type Calendar, type CalendarEvent, DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import { expect, test } from 'vitest';
import { draftEvent } from '#/features/time/drafts';
import { draftOf, type EventDraft, inputOf, type NewEvent, patchOf } from './event-draft';

/**
 * Months count from zero, so this is 12 May 2027 at 13:00. It is local time, which keeps the
 * expected days the same in every zone.
 */
const START = new Date(2027, 4, 12, 13).getTime();
const iso = (time: number) => new Date(time).toISOString();
/**
 * Takes fractions too: hour(0.8) is 48 minutes and hour(0.1) is six.
 */
const hour = (count: number) => count * 3_600_000;

const calendarOf = (id: string, more: Partial<Calendar> = {}): Calendar => ({
  id,
  name: id,
  color: '#3b7dd8',
  visible: true,
  isDefault: false,
  access: 'owner',
  accountId: 'account',
  provider: 'ruvo',
  ...more,
});
/**
 * The order matters: the read-only calendar comes first and the default last, so taking simply the
 * first one would fail.
 */
const CALENDARS = [
  calendarOf('read', { access: 'reader' }),
  calendarOf('family'),
  calendarOf('own', { isDefault: true }),
];

const known = { calendars: CALENDARS, settings: DEFAULT_CALENDAR_SETTINGS };

const eventOf = (more: Partial<CalendarEvent> = {}): CalendarEvent => ({
  ...draftEvent(known, { title: 'Lunch', start: iso(START), end: iso(START + hour(1)) }),
  calendarId: 'own',
  ...more,
});
const shown = (event: CalendarEvent) => draftOf({ kind: 'event', event }, CALENDARS);

const asked = (draft?: NewEvent['draft']): NewEvent => ({
  kind: 'new',
  start: START,
  end: START + hour(1),
  title: 'Lunch',
  draft,
});

test('a new event goes into the default calendar, with what was read out of its line', () => {
  // Weekly on Mondays matches none of the form's rules, so the draft says "custom" and the rule
  // has to survive unseen until inputOf.
  const target = asked({ recurrence: ['RRULE:FREQ=WEEKLY;BYDAY=MO'], todoId: 'todo_1' });
  const draft = draftOf(target, CALENDARS);
  expect(draft).toMatchObject({ calendarId: 'own', repeat: 'custom', durMin: 60 });
  const input = inputOf({ ...draft, location: '  ', notes: ' Bring cake ' });
  expect(EventInput.parse(input)).toMatchObject({
    recurrence: ['RRULE:FREQ=WEEKLY;BYDAY=MO'],
    todoId: 'todo_1',
    location: null,
    notes: 'Bring cake',
    reminders: null,
  });
  // Without the default calendar, the first writable one is taken; "read" is passed over.
  expect(draftOf(asked(), CALENDARS.slice(0, 2)).calendarId).toBe('family');
});

// The device's zone is only a fallback for a zone that was given, and whole days carry none.
test.each([
  ['where it was made', {}, Intl.DateTimeFormat().resolvedOptions().timeZone],
  ['where it was said to', { tz: 'Asia/Tokyo' }, 'Asia/Tokyo'],
  ['as it is for whole days', { allDay: true }, undefined],
])('a repeating event goes by the clocks %s', (_, more, tz) => {
  const target = asked({ recurrence: ['RRULE:FREQ=DAILY'], ...more });
  expect(inputOf(draftOf(target, CALENDARS)).tz).toBe(tz);
});

test('one of a row of events never says that it doesn’t repeat', () => {
  // It has no rule of its own, only the id of its series, so "none" would be wrong.
  expect(shown(eventOf({ recurringEventId: 'row' })).repeat).toBe('custom');
});

test('an event for whole days is sent with its days', () => {
  // 48 hours from 13:00 make two whole days, and the end date is the day after the last one: from
  // the 12th to the 14th.
  const draft = draftOf({ ...asked({ allDay: true }), end: START + hour(48) }, CALENDARS);
  expect(inputOf(draft)).toMatchObject({
    allDay: true,
    startDate: '2027-05-12',
    endDate: '2027-05-14',
  });
});

/**
 * Each row holds what changed, the event's own fields, the edit in the form and the exact patch
 * expected. The six-minute event keeps its length when it moves, so a day later it ends at hour
 * 24.1.
 */
const changes: [string, Partial<CalendarEvent>, Partial<EventDraft>, object][] = [
  ['nothing', { end: iso(START + hour(0.8)), reminders: [10] }, {}, {}],
  ['blanks around the title', {}, { title: ' Lunch ' }, {}],
  ['the day', {}, { start: START + hour(24) }, { start: iso(START + hour(24)), end: iso(START + hour(25)) }],
  [
    'the day of a short one',
    { end: iso(START + hour(0.1)) },
    { start: START + hour(24) },
    { start: iso(START + hour(24)), end: iso(START + hour(24.1)) },
  ],
  ['the repetition', { recurrence: ['RRULE:FREQ=DAILY'] }, { repeat: 'none' }, { recurrence: null }],
  [
    'that it repeats',
    {},
    { repeat: 'daily' },
    { recurrence: ['RRULE:FREQ=DAILY'], tz: Intl.DateTimeFormat().resolvedOptions().timeZone },
  ],
  ['the reminder', { reminders: [10] }, { reminders: null }, { reminders: null }],
  ['the place', { location: 'Hall' }, { location: ' ' }, { location: null }],
];

test.each(changes)(
  'of a form in which somebody changed %s, nothing else is sent',
  (_, event, change, patch) => {
    // The same draft serves as the starting point of the edit and as what patchOf compares with.
    const filled = shown(eventOf(event));
    expect(patchOf({ ...filled, ...change }, filled)).toEqual(patch);
  },
);
