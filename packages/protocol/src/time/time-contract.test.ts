/*
 * Runs tables of cases through the time rules and body schemas of this folder, so each row fixes
 * one promise about what is taken and what is refused. The first tables call plain functions:
 * dates, repeat rules, recurrence lines, and the words for cron lines and triggers. The big table
 * then parses whole bodies, where an object as outcome means success with at least those members,
 * and a string means refusal at that path. The last test compares complete results, since the
 * table's looser match would let a filled-in default pass.
 */
import { expect, test } from 'vitest';
import type { z } from 'zod';
import { AutomationInput, AutomationPatch, SignalBody } from './automation-bodies';
import {
  CalendarPatch,
  EventDeleteQuery,
  EventInput,
  EventPatch,
  FindTimeBody,
  RsvpBody,
} from './calendar-bodies';
import { describeCron, describeTrigger } from './describe-trigger';
import { isRealDate } from './real-date';
import { recurrenceError, rruleFreq } from './recurrence';
import { TodoInput, TodoSuggestBody, TodoSuggestionInput } from './todo-bodies';
import { Trigger } from './triggers';
import { AgentRememberBody, UserAgentInput, UserAgentPatch } from './user-agents';

// A year divisible by 100 is a leap year only when 400 divides it too, hence 2000 against 1900.
// The other refusals are a day or month that doesn't exist, the year 0000, and parts without their
// leading zero.
test.each([
  ['2024-02-29', true],
  ['2000-02-29', true],
  ['2023-02-29', false],
  ['1900-02-29', false],
  ['2024-04-31', false],
  ['2024-13-01', false],
  ['0000-01-01', false],
  ['2024-2-9', false],
])('%s is a day: %s', (text, isReal) => expect(isRealDate(text)).toBe(isReal));

// The prefix and the case of the letters are free, and the frequency comes back in capitals. Null
// stands for a refused rule: a trailing semicolon, a part given twice, COUNT together with UNTIL,
// an unknown part or no FREQ. Negative days count from the end of the month, so -1 passes while 0
// names no day.
test.each([
  ['RRULE:FREQ=WEEKLY;BYDAY=MO,WE', 'WEEKLY'],
  ['freq=daily;interval=2', 'DAILY'],
  ['FREQ=MONTHLY;BYMONTHDAY=-1', 'MONTHLY'],
  ['FREQ=MONTHLY;BYDAY=-1FR', 'MONTHLY'],
  ['FREQ=DAILY;UNTIL=20300101T000000Z', 'DAILY'],
  ['FREQ=DAILY;', null],
  ['FREQ=WEEKLY;FREQ=DAILY', null],
  ['FREQ=DAILY;COUNT=5;UNTIL=20250101', null],
  ['FREQ=MONTHLY;BYMONTHDAY=0', null],
  ['FREQ=YEARLY;BYMONTH=13', null],
  ['FREQ=DAILY;INTERVAL=0', null],
  ['FREQ=DAILY;UNTIL=2025-01-01', null],
  ['FREQ=FORTNIGHTLY', null],
  ['FREQ=DAILY;X-NAME=1', null],
  ['INTERVAL=2', null],
  ['=1', null],
  ['', null],
])('the rule %j repeats %s', (rule, frequency) => expect(rruleFreq(rule)).toBe(frequency));

// Null means that the lines may be used, and so does an empty list. These checks are stricter than
// rruleFreq: the "RRULE:" prefix is required, and FREQ=MINUTELY is refused with a message of its
// own. An RDATE can stand alone, but an EXDATE can't.
test.each([
  [[], null],
  [['RDATE:20300101'], null],
  [
    ['RRULE:FREQ=MINUTELY'],
    'Events can repeat hourly at most (FREQ=HOURLY); use an automation for faster schedules',
  ],
  [['EXDATE:20300101'], 'Recurrence needs an RRULE line'],
  [['FREQ=DAILY'], '"FREQ=DAILY" is not an RRULE, RDATE or EXDATE line'],
  [['RRULE:FREQ=NOW'], '"RRULE:FREQ=NOW" is not a valid RRULE'],
])('the lines %j: %s', (lines, error) => expect(recurrenceError(lines)).toBe(error));

// Both 0 and 7 are Sunday, hour 0 is 12 am and hour 12 is 12 pm. A minute step of whole hours or
// days is told in the larger unit, so 120 becomes 2 hours. Five fields without a wording fall back
// to "Cron" and the line, while a line of four fields comes back as it is.
test.each([
  ['0 9 * * *', 'Every day at 9 am'],
  ['30 17 * * 1-5', 'Weekdays at 5:30 pm'],
  ['0 10 * * 6,0', 'Weekends at 10 am'],
  ['15 8 * * 1,3,5', 'Every Monday, Wednesday, Friday at 8:15 am'],
  ['0 12 * * 7', 'Every Sunday at 12 pm'],
  ['5 0 1 * *', 'Monthly on day 1 at 12:05 am'],
  ['*/15 * * * *', 'Every 15 minutes'],
  ['*/120 * * * *', 'Every 2 hours'],
  ['*/1440 * * * *', 'Every day'],
  ['0 * * * *', 'Every hour'],
  ['0 9 * 1 *', 'Cron 0 9 * 1 *'],
  ['0 9 * *', '0 9 * *'],
])('%s: %s', (cron, words) => expect(describeCron(cron)).toBe(words));

// Each trigger is parsed before it is described, so the words rest on filled-in defaults: the
// second calendar row gives its anchor, the first gets "start". 2880 minutes are 2 × 1440 and so 2
// days, but 90 stay minutes because they make no whole hour. The condition loses its full stop.
test.each<[object, string]>([
  [{ type: 'every', minutes: 90 }, 'Every 90 minutes'],
  [{ type: 'every', minutes: 2880 }, 'Every 2 days'],
  [{ type: 'calendar_relative', offsetMin: -10 }, '10 min before each event'],
  [
    { type: 'calendar_relative', offsetMin: 120, anchor: 'end', filter: { titleContains: 'Standup' } },
    '2 h after “Standup” events ends',
  ],
  [{ type: 'calendar_change', on: ['created', 'updated'] }, 'When an event is created or updated'],
  [{ type: 'email', from: 'Ann', subjectContains: 'Trip' }, 'When an email arrives from Ann about “Trip”'],
  [
    { type: 'web_change', url: 'https://shop.example:8443/x', priceBelow: 9.5 },
    'When the price at shop.example:8443 drops below 9.5',
  ],
  [{ type: 'smart', condition: 'it rains tomorrow.', source: { kind: 'search' } }, 'When it rains tomorrow'],
])('%j: %s', (trigger, words) => expect(describeTrigger(Trigger.parse(trigger))).toBe(words));

/**
 * Leaves out radiusM, so that the first row below can show the default of 150.
 */
const place = { name: 'Home', lat: 1, lng: 2 };
/**
 * Valid as it stands, so a row breaks just what it overrides, even with undefined. As the mapper
 * of Array.from it gets undefined first, which spreads to nothing, and so the list of 21 is
 * refused for its length alone.
 */
const suggest = (more: object) => ({ kind: 'complete', todoId: 't', ...more });
test.each<[z.ZodType, object, object | string]>([
  [Trigger, { type: 'location', place, on: 'arrive' }, { place: { ...place, radiusM: 150 } }],
  [Trigger, { type: 'location', place: { ...place, radiusM: 40 }, on: 'arrive' }, 'place.radiusM'],
  [Trigger, { type: 'every', minutes: 44_641 }, 'minutes'],
  [Trigger, { type: 'later' }, 'type'],
  [EventInput, { title: ' Lunch ', other: 1 }, { title: 'Lunch' }],
  [EventInput, { title: '  ' }, 'title'],
  [EventInput, { title: 'x', start: '2030-01-01T10:00:00' }, 'start'],
  [EventInput, { title: 'x', reminders: [40_321] }, 'reminders.0'],
  [EventPatch, {}, { scope: 'this' }],
  [EventDeleteQuery, { notifyGuests: '1' }, { scope: 'this', notifyGuests: true }],
  [EventDeleteQuery, { notifyGuests: 'yes' }, { scope: 'this' }],
  [RsvpBody, { response: 'accepted' }, { notifyGuests: true }],
  [RsvpBody, { response: 'needsAction' }, 'response'],
  [CalendarPatch, { isDefault: false }, 'isDefault'],
  [
    FindTimeBody,
    { durationMin: 30, from: '2030-01-01T00:00:00Z', to: '2030-01-02T00:00:00+02:00' },
    { count: 3 },
  ],
  [TodoInput, { title: 'x', recurrence: 'FREQ=MINUTELY' }, { recurrence: 'FREQ=MINUTELY' }],
  [TodoSuggestionInput, { kind: 'add', fields: { title: 'Milk' } }, { reason: '' }],
  [TodoSuggestionInput, { kind: 'add' }, 'fields.title'],
  [TodoSuggestionInput, suggest({ todoId: undefined }), 'todoId'],
  [TodoSuggestionInput, suggest({ kind: 'update', fields: {} }), 'fields'],
  [TodoSuggestBody, { suggestions: Array.from({ length: 21 }, suggest) }, 'suggestions'],
  [
    AutomationInput,
    { name: 'x', kind: 'reminder', trigger: { type: 'webhook' }, action: { prompt: 'x' } },
    'action.text',
  ],
  [
    AutomationInput,
    { name: 'x', kind: 'agent', trigger: { type: 'webhook' }, action: { prompt: 'x' } },
    { action: { prompt: 'x', deliver: 'app', silentOk: true } },
  ],
  [AutomationPatch, { action: { deliver: 'email' }, kind: 'agent' }, { action: { deliver: 'email' } }],
  [SignalBody, { kind: 'location', on: 'arrive' }, { data: {} }],
  [UserAgentInput, { name: 'Max', checkinMin: 45 }, 'checkinMin'],
  [UserAgentPatch, { checkinMin: null, paused: true }, { checkinMin: null }],
  [AgentRememberBody, { append: 'a', text: 'b' }, ''],
])('a body is taken with its defaults, or refused by name', (schema, body, outcome) => {
  const { success, data, error } = schema.safeParse(body);
  // The first issue alone is looked at. List positions become part of the name, as in
  // "reminders.0", and a rule on the whole body has an empty path, hence the outcome '' of the
  // last row.
  const issue = error?.issues[0]?.path.join('.');
  // An accepted body has no issue, so it fails here against any string, even the empty one. In the
  // other branch success is compared along with the data, and members that the outcome doesn't
  // name are let through.
  if (typeof outcome === 'string') expect(issue).toBe(outcome);
  else expect([success, data]).toMatchObject([true, outcome]);
});

test('a change fills nothing in', () => {
  // The same empty action in an AutomationInput would get its deliver and silentOk filled in, and
  // a change would then overwrite what was set before. The kind is dropped without an error.
  expect(AutomationPatch.parse({ action: {}, kind: 'agent' })).toEqual({ action: {} });
  expect(UserAgentPatch.parse({ paused: true })).toEqual({});
});
