// What the seeded account has before it: some meetings, a trip, a few todos, and what the assistant does by itself.

import { addDays, addMinutes, atMinutes, dayKey } from '@ruvo/client/time/days';
import type { AutomationInput } from '@ruvo/protocol/time/automation-bodies';
import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import type { Account, World } from '../world';
import { createEvent } from './events';
import { createAutomation, plan } from './planning';
import { calendarOf, listOf, now, timeOf } from './time-records';
import { createTodo } from './todos';

const WEEKDAYS = 'RRULE:FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR';

/**
 * Expects the records of a fresh account. Dates are counted from today, so that the account looks
 * the same whenever it is seeded.
 */
export function seedTime(world: World, account: Account) {
  const records = timeOf(account);
  records.accounts.push({ id: 'acc_google', label: account.email, provider: 'google', status: 'ok' });
  // calendarOf puts these under acc_google, the account added above. That link also makes
  // bringCalendar do nothing for Google, while takeCalendar would remove all three.
  records.calendars.push(
    calendarOf('cal_work', 'Work', '#c2571a'),
    calendarOf('cal_family', 'Family', '#2f8f5b', { access: 'writer' }),
    calendarOf('cal_holidays', 'Holidays', '#8a5cc2', { access: 'reader' }),
  );

  const today = Date.now();
  // Hours may be fractions: 9.5 is 570 minutes, so 9:30.
  const at = (days: number, hours: number, minutes: number): Pick<EventInput, 'start' | 'end'> => {
    const start = atMinutes(addDays(today, days), hours * 60);
    return { start: new Date(start).toISOString(), end: new Date(addMinutes(start, minutes)).toISOString() };
  };
  const event = (input: EventInput) => createEvent(records, input);
  // Begins two weeks back, so that the row has a past as well, and has no end.
  event({
    title: 'Stand-up',
    ...at(-14, 9.5, 15),
    calendarId: 'cal_work',
    recurrence: [WEEKDAYS],
    addVideo: true,
  });
  event({ title: 'Lunch with Ana', ...at(1, 13, 60), location: 'Café Morgenrot' });
  event({ title: 'Dentist', ...at(2, 16, 45), reminders: [60, 15] });
  event({ title: 'Parents’ evening', ...at(4, 19, 90), calendarId: 'cal_family' });
  event({
    title: 'Trip to the lake',
    allDay: true,
    startDate: dayKey(addDays(today, 9)),
    endDate: dayKey(addDays(today, 12)),
    calendarId: 'cal_family',
  });
  // An invitation from somebody else. It is first created like any other event, then rewritten
  // below with answers that this input doesn't give.
  const planning = event({
    title: 'Planning the spring issue',
    ...at(3, 11, 60),
    calendarId: 'cal_work',
    addVideo: true,
    attendees: [{ email: 'mo@company.example', name: 'Mo Lind' }, { email: account.email }],
  });
  // Every guest but the user counts as organizer, which works as there is just one other.
  const attendees = planning.attendees.map((guest) => ({
    ...guest,
    organizer: guest.email !== account.email,
    self: guest.email === account.email,
    response: guest.email === account.email ? ('needsAction' as const) : ('accepted' as const),
  }));
  // Takes the place of the event under the same id. It isn't repeated, so there are no others.
  // Though not answered, it still blocks its time in freeTimes.
  records.events.set(planning.id, {
    event: { ...planning, attendees, myResponse: 'needsAction', editable: false },
    others: {},
  });

  records.lists.set('lst_errands', listOf('lst_errands', 'Errands', { color: '#2f8f5b' }));
  const todo = (input: TodoInput) => createTodo(records, input);
  todo({ title: 'Look for a new desk lamp' });
  todo({ title: 'Renew the library card', dueDate: dayKey(addDays(today, 5)), listId: 'lst_errands' });
  // Due yesterday, so it still belongs to today, and its priority puts it first when a day is
  // planned.
  todo({ title: 'Answer the landlord', dueDate: dayKey(addDays(today, -1)), priority: 3 });
  todo({ title: 'Buy bread and coffee', plannedFor: dayKey(today), listId: 'lst_errands' });
  todo({ title: 'Send Mo the draft', dueDate: dayKey(today), priority: 2 });
  // Accepting it hands these fields to createTodo, as its kind is "add".
  records.suggestions.set('sug_birds', {
    id: 'sug_birds',
    createdAt: now(),
    kind: 'add',
    fields: { title: 'Pack the bird guide for the lake' },
    reason: 'You bought it last month, and the trip is near.',
  });

  // Creating alone leaves an automation without a next run: plan() works it out and sets the
  // timer.
  const automation = (input: AutomationInput) => plan(world, account, createAutomation(records, input));
  automation({
    name: 'Morning news',
    kind: 'agent',
    trigger: { type: 'cron', cron: '0 8 * * 1-5' },
    action: { prompt: 'Sum up the news about birds and books.' },
  });
  // Paused, so it has a text for its trigger, but neither a next run nor a timer.
  automation({
    name: 'Water the plants',
    kind: 'reminder',
    trigger: { type: 'cron', cron: '0 18 * * 0' },
    action: { text: 'The plants are thirsty.' },
    paused: true,
  });
}
