import type { Automation } from '@ruvo/protocol/time/automations';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { expect, test } from 'vitest';
import { runTone } from './automation-views';
import { canJoin, diffReminders, inWords, nextEvent, planReminders } from './event-reminders';
import { locationTransitions } from './location-signals';
import { timeCardOf } from './time-cards';
import { categoryFor, routeForTimeNotice, timeNotice } from './time-notices';
import { parseTodoText, writeTodoText } from './todo-text';

const HOUR = 3_600_000;
const now = Date.UTC(2030, 0, 1);
/**
 * Starts the given hours from `now`, negative for the past, and lasts one hour. `more` is spread
 * last, so a case can overwrite even `start`. The cast lets a case leave out fields that it
 * doesn't need.
 */
const event = (id: string, hours: number, more?: Partial<CalendarEvent>) =>
  ({
    id,
    title: id,
    start: new Date(now + hours * HOUR).toISOString(),
    end: new Date(now + (hours + 1) * HOUR).toISOString(),
    status: 'confirmed',
    reminders: null,
    location: null,
    conferenceUrl: null,
    ...more,
  }) as CalendarEvent;

test('reminders are planned once, and only where somebody goes', () => {
  const events = [
    event('twice', 5, { reminders: [10, 10, 30] }),
    event('none', 5, { reminders: [] }),
    event('default', 5, { location: 'Room 2' }),
    event('now', 0, { reminders: [0] }),
    event('edge', 48, { reminders: [0] }),
    event('beyond', 49, { reminders: [0] }),
    event('declined', 5, { myResponse: 'declined' }),
    event('broken', 5, { start: 'soon' }),
  ];
  // Formatting in UTC keeps the expected body free of the machine's time zone.
  const planned = planReminders(events, now, { fmt: (time) => new Date(time).toISOString().slice(11, 16) });
  // Minutes from `now`: an event in 5 h starts at 300, so reminders of 30 and 10 minutes fall on
  // 270 and 290, and the doubled 10 counts once. Without own reminders the event in Room 2 gets 10
  // minutes. A reminder due at this very moment is too late, and one 48 h ahead is the last to
  // fit.
  expect(planned.map(({ id, at }) => `${id.split(':')[1]} ${(at - now) / 60_000}`)).toEqual([
    'twice 270',
    'twice 290',
    'default 290',
    'edge 2880',
  ]);
  expect(planned[2]?.body).toBe('In 10 min · 05:00–06:00 · Room 2');
  // These 45 events all lie within the 48 hours, so it is the cap of 40 that shortens the plan.
  expect(
    planReminders(
      Array.from({ length: 45 }, (_, i) => event(`e${i}`, 1 + i)),
      now,
    ),
  ).toHaveLength(40);
  // One of the four planned ids is there already, which leaves three to add. The old "evrem" id is
  // cancelled, while the snooze stays, as it isn't part of the plan.
  const { cancel, add } = diffReminders([planned[0]?.id ?? '', 'evrem:old:10:1', 'snooze:x'], planned);
  expect([cancel, add.length]).toEqual([['evrem:old:10:1'], 3]);
  expect([0, 1, 90, 120, 1440, 1500, 2880].map(inWords)).toEqual([
    'Now',
    'In 1 min',
    'In 1 h 30 min',
    'In 2 h',
    'Tomorrow',
    'In 25 h',
    'In 2 days',
  ]);
});

test('what is on comes before what is next', () => {
  // "on" began half an hour ago and ends in half an hour. "over" ended an hour ago and no longer
  // counts.
  expect(nextEvent([event('later', 5), event('on', -0.5), event('over', -2)], now)).toMatchObject({
    event: { id: 'on' },
    inProgress: true,
  });
  // The call runs from minute 60 to 120. Joining opens five minutes before the start and closes at
  // the end itself.
  const call = event('call', 1, { conferenceUrl: 'https://meet.example' });
  expect([54, 55, 119, 120].map((minutes) => canJoin(call, now + minutes * 60_000))).toEqual([
    false,
    true,
    true,
    false,
  ]);
});

// A url wins over the ids and loses its "/app". The https check ignores case and passes over the
// plain http link. Escapes in a path stay as they are, but a malformed one makes the whole notice
// unusable.
test.each([
  [
    { kind: 'event_reminder', eventId: 'a/b', url: '/app/calendar?event=ev.1' },
    '/calendar?event=ev.1',
    'ruvo_snooze',
  ],
  [
    { kind: 'event_reminder', eventId: 'e', joinUrl: 'http://x', conferenceUrl: 'HTTPS://y' },
    '/calendar?event=e',
    'ruvo_snooze_join',
  ],
  [{ kind: 'todo_due', todoId: 't' }, '/calendar?tab=today', 'ruvo_snooze_done'],
  [{ kind: 'automation_done', url: '/app/automations/a%2B1?x' }, '/automations/a%2B1', null],
  [{ kind: 'automation_done', url: '/app?s=chat' }, '/session/chat', null],
  [{ kind: 'automation_digest' }, '/automations', null],
  [{ kind: 'automation_done' }, undefined, undefined],
  [{ kind: 'event_reminder', url: '/app/calendar/%E0%A4%A' }, undefined, undefined],
  [{ kind: 'payment' }, undefined, undefined],
  ['event_reminder', undefined, undefined],
])('the notification %j leads to %s', (data, route, category) => {
  const notice = timeNotice(data);
  // Undefined in the table stands for null.
  expect([notice && routeForTimeNotice(notice), notice && categoryFor(notice)]).toEqual([
    route ?? null,
    category ?? null,
  ]);
});

// A mark needs blanks or the line's edge around it, and the strongest priority wins. Text that is
// nothing but a mark stays as the title. A list name of 61 letters is one too long, so it stays in
// the title.
test.each([
  ['Buy milk !p1 #Errands', 'Buy milk', 3, 'Errands'],
  ['a !low !high', 'a', 3, null],
  ['!high', '!high', 3, null],
  ['x!high', 'x!high', 0, null],
  ['दूध #परिवार', 'दूध', 0, 'परिवार'],
  ['ซื้อนม #บ้าน', 'ซื้อนม', 0, 'บ้าน'],
  ['شیر #خانه\u200cها', 'شیر', 0, 'خانه\u200cها'],
  ['牛乳！\u3000＃買い物\u3000！！！', '牛乳！', 3, '買い物'],
  ['Call !!! !!!', 'Call !!!', 3, null],
  [`a #${'b'.repeat(61)}`, `a #${'b'.repeat(61)}`, 0, null],
] as const)('%j is "%s", and can be written again', (text, title, priority, listName) => {
  const todo = { title, priority, listName };
  expect(parseTodoText(text)).toEqual(todo);
  // The written mark goes in front and one mark per level is taken out, so "!high Call !!!" gives
  // back the title "Call !!!".
  expect(parseTodoText(writeTodoText(todo))).toEqual(todo);
});

test('a mark that names no list stays in the title', () => {
  const todo = parseTodoText('Fix bug #42 !low', (name) => name === 'Errands');
  expect(todo).toEqual({ title: 'Fix bug #42', priority: 1, listName: null });
});

const place = { name: 'Home', lat: 52.52, lng: 13.4, radiusM: 150 };
/**
 * `more` changes the place, not the automation around it.
 */
const automation = (id: string, on: 'arrive' | 'leave', more?: object) =>
  ({ id, state: 'active', trigger: { type: 'location', place: { ...place, ...more }, on } }) as Automation;

test('a place is only left by who was there', () => {
  const automations = [
    automation('in', 'arrive'),
    automation('out', 'leave'),
    automation('wide', 'leave', { radiusM: 500 }),
    { ...automation('off', 'leave'), state: 'paused' as const },
  ];
  const away = { lat: 52.53, lng: 13.4 };
  // With nothing remembered, the first look just notes who is inside. The paused automation isn't
  // even noted.
  const first = locationTransitions(automations, place, {});
  expect([first.signals, Object.values(first.inside)]).toEqual([[], [true, true, true]]);
  // 0.01 degrees of latitude is about 1.1 km, outside both circles. "in" waits for arrivals and
  // stays silent.
  expect(locationTransitions(automations, away, first.inside).signals).toEqual([
    { automationId: 'out', on: 'leave' },
    { automationId: 'wide', on: 'leave' },
  ]);
  // A reading that may be 300 m off decides nothing for a circle of 150 m, which keeps its old
  // state, but it does for one of 500 m.
  const coarse = locationTransitions(automations, { ...away, accuracyM: 300 }, first.inside);
  expect(coarse.signals).toEqual([{ automationId: 'wide', on: 'leave' }]);
  expect(Object.values(coarse.inside)).toEqual([true, true, false]);
});

test('nobody has left a place that an automation has got just now', () => {
  // The id is the same but the place has moved, so what was remembered for the old place mustn't
  // count as having been at the new one. Going there and coming back does give a signal.
  const other = [automation('out', 'leave', { lat: 52.6 })];
  const { inside } = locationTransitions([automation('out', 'leave')], place, {});
  const first = locationTransitions(other, place, inside);
  expect(first.signals).toEqual([]);
  const there = locationTransitions(other, { ...place, lat: 52.6 }, first.inside);
  expect(locationTransitions(other, place, there.inside).signals).toHaveLength(1);
});

test('tools bring cards of kinds that are known', () => {
  expect(timeCardOf('todo_add', { card: { kind: 'todo' } })).toEqual({ kind: 'todo' });
  // "toString" is a name that every plain object inherits, so a careless lookup of kinds would
  // find it.
  expect([
    timeCardOf('web_search', { card: { kind: 'todo' } }),
    timeCardOf('todo_add', { card: { kind: 'toString' } }),
  ]).toEqual([null, null]);
  expect([runTone(null), runTone('queued')?.tone, runTone('silent')?.label]).toEqual([
    null,
    'busy',
    'Nothing new',
  ]);
});
