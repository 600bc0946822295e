/*
 * Checks when undoing would take away something that the assistant didn't make. Each case compares
 * a calendar event or an automation with the tool step that made or changed it, where the step
 * carries both the arguments and the returned record.
 */
import '#/state/testing/mock-phone';
import type { Automation } from '@ruvo/protocol/time/automations';
import { type CalendarEvent, DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { expect, test, vi } from 'vitest';
import { returned, toolStep } from '#/features/thread/steps/testing/tool-step';
import { draftEvent } from '#/features/time/drafts';
import { ostrel } from '#/state/connection/ostrel';
import { eventLoss, isAutomationChanged, isEventChanged } from './undo-loss';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const times = { start: '2030-01-06T10:00:00.000Z', end: '2030-01-06T11:00:00.000Z' };
const event: CalendarEvent = {
  ...draftEvent({ calendars: [], settings: DEFAULT_CALENDAR_SETTINGS }, { title: 'Yoga', ...times }),
  notes: 'Bring "the" mat',
};
/**
 * The returned start, 11:00 at +01:00, is the same moment as 10:00 UTC in `times`. The unchanged
 * case thus also shows that a different notation is no change.
 */
const step = (tool: string, args = {}) =>
  toolStep(tool, args, returned({ event: { title: 'Yoga', ...times, start: '2030-01-06T11:00:00+01:00' } }));
/**
 * The space at the end of the notes is deliberate: the event has them without it and must still
 * count as unchanged.
 */
const created = step('calendar_create_event', { notes: 'Bring "the" mat ' });

// Removed notes aren't a loss, since nothing of somebody else's would go; other notes are.
test.each<[string, Partial<CalendarEvent>, boolean]>([
  ['as it was made', {}, false],
  ['renamed', { title: 'Yoga with Ana' }, true],
  ['moved', { start: times.end }, true],
  ['with other notes', { notes: 'Ask Ana for her mat' }, true],
  ['without notes', { notes: null }, false],
  ['weekly', { recurrence: ['RRULE:FREQ=WEEKLY'] }, true],
])('whether an event is still what the assistant made: %s', (_, change, isChanged) => {
  expect(isEventChanged({ ...event, ...change }, created)).toBe(isChanged);
});

// The series itself is unchanged in both rounds. Only the notes of its single event differ in the
// second, which is enough for `eventLoss` to return a sentence instead of null.
test('what somebody wrote into one event of a row goes with the row', async () => {
  const row = { ...event, id: 'row', recurrence: ['RRULE:FREQ=WEEKLY'] };
  const one = { ...row, id: `row~${times.start}`, recurringEventId: 'row', originalStart: times.start };
  const made = step('calendar_create_event', { notes: event.notes, recurrence: row.recurrence });
  vi.spyOn(ostrel.time, 'event').mockResolvedValue(row);
  const near = vi.spyOn(ostrel.time, 'events');
  const losses = [];
  for (const notes of [event.notes, 'Ask Ana for her mat']) {
    near.mockResolvedValue({ events: [{ ...one, notes }] });
    losses.push(await eventLoss('row', made));
  }
  expect(losses).toEqual([null, '"Yoga" will be deleted, with every event in the series.']);
});

// The event has notes that this call didn't set, and they still don't count as a change.
test('what an event had before the assistant changed it is no loss', () => {
  expect(isEventChanged(event, step('calendar_update_event'))).toBe(false);
});

// The shown `triggerText` is held against the returned `when`, and the prompt against the
// arguments of the call.
test('an automation is what the assistant made until its name, time or task changes', () => {
  const news = {
    name: 'News',
    trigger: { type: 'cron', cron: '0 8 * * *' },
    triggerText: 'Every day at 8 am',
  };
  const automation = { ...news, action: { prompt: 'Tell me the news' } } as Automation;
  const made = toolStep(
    'automation_create',
    { prompt: 'Tell me the news' },
    returned({ automation: { name: 'News', when: 'Every day at 8 am' } }),
  );
  const changes = [{}, { name: 'Old news' }, { triggerText: 'Mondays' }, { action: { prompt: 'Sing' } }];
  expect(changes.map((change) => isAutomationChanged({ ...automation, ...change }, made))).toEqual([
    false,
    true,
    true,
    true,
  ]);
});
