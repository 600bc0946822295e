/*
 * Checks which reminders are cancelled and which are added when the calendar no longer matches
 * what was planned. Each case first plans for the same event, then gives those notices and a
 * changed state to `planChanges` at one fixed time. As ids hold the event, the lead and the firing
 * time, comparing ids also checks when a reminder comes.
 */
import { type CalendarEvent, DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { expect, test } from 'vitest';
import type { Notice } from '#/platform/notice';
import { type Known, planChanges } from './plan-changes';

const MIN_MS = 60_000;
const NOW = Date.parse('2027-11-06T22:00:00Z');
const at = (minutes: number) => new Date(NOW + minutes * MIN_MS).toISOString();

const tea = {
  id: 'tea',
  calendarId: 'home',
  title: 'Tea',
  start: at(60),
  end: at(90),
  status: 'confirmed',
  reminders: null,
  conferenceUrl: null,
} as CalendarEvent;

const knowing = (events: CalendarEvent[], more: Partial<Known> = {}): Known => ({
  events,
  calendars: [],
  settings: DEFAULT_CALENDAR_SETTINGS,
  isMuted: false,
  // An event outside the list counts as unknown, so its reminder is left alone. A case that
  // overrides this says that the phone knows the event is gone.
  knows: (id) => events.some((event) => event.id === id),
  ...more,
});

/** What the phone has planned after it has learnt of the calendar for the first time. */
const plannedFor = (state: Known): Notice[] => planChanges(state, [], NOW).add;

const home = { id: 'home', visible: false };
const id = (event: string, lead: number, fires: number) => `evrem:${event}:${lead}:${NOW + fires * MIN_MS}`;
/**
 * Tea begins at minute 60 and the default lead is 10, so it fires at minute 50.
 */
const OLD = id('tea', 10, 50);

// A new time gives a new id, so the old one is cancelled. New words keep the id, so the reminder
// is only added again, in place of the first.
test.each<[what: string, now: Known, cancel: string[], add: string[]]>([
  ['nothing has changed', knowing([tea]), [], []],
  ['it was moved', knowing([{ ...tea, start: at(70) }]), [OLD], [id('tea', 10, 60)]],
  ['it has another name', knowing([{ ...tea, title: 'Coffee' }]), [], [OLD]],
  ['it can be joined now', knowing([{ ...tea, conferenceUrl: 'https://meet.example' }]), [], [OLD]],
  [
    'it reminds earlier, and twice',
    knowing([{ ...tea, reminders: [5, 30, 5] }]),
    [OLD],
    [id('tea', 30, 30), id('tea', 5, 55)],
  ],
  ['it was cancelled', knowing([{ ...tea, status: 'cancelled' }]), [OLD], []],
  ['it isn’t in memory', knowing([]), [], []],
  ['it is gone, or has another id', knowing([], { knows: () => true }), [OLD], []],
  ['its calendar is hidden', knowing([tea], { calendars: [home as never] }), [OLD], []],
  [
    'nobody wants reminders',
    knowing([tea], { settings: { ...DEFAULT_CALENDAR_SETTINGS, eventReminderPush: false } }),
    [OLD],
    [],
  ],
])('when %s', (_, state, cancel, add) => {
  // Its id begins with 'snooze:', so it must not turn up among the cancelled, even when nobody
  // wants reminders.
  const snoozed: Notice = { id: `snooze:${OLD}:1`, title: '', body: '', data: {} };
  const changes = planChanges(state, [...plannedFor(knowing([tea])), snoozed], NOW);
  expect(changes.cancel).toEqual(cancel);
  expect(changes.add.map((reminder) => reminder.id)).toEqual(add);
});

test('hours that were written in another time zone are written anew', () => {
  const elsewhere = plannedFor(knowing([tea])).map((notice) => ({
    ...notice,
    body: 'In 10 min · 5:00–5:30',
  }));
  const { cancel, add } = planChanges(knowing([tea]), elsewhere, NOW);
  expect([cancel, add.map((reminder) => reminder.id)]).toEqual([[], [OLD]]);
});
