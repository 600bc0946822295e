// What the assistant does with the calendar, the todos and the automations, shown as cards.

import { addDays, atMinutes, dayKey } from '@ruvo/client/time/days';
import { todaySections } from '@ruvo/client/time/todo-sections';
import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import type { Reply } from '../reply';
import { change, changesOf } from '../time/changes';
import { createEvent, eventFor } from '../time/events';
import { inZoneOf } from '../time/in-zone';
import { whenOf } from '../time/planning';
import { timeOf } from '../time/time-records';
import { createTodo, planDay } from '../time/todos';
import type { Account } from '../world';
import type { Scene } from './scene';

const spanOf = (account: Account, days: number, hour: number, minutes: number) =>
  inZoneOf(account, () => {
    // For hour 15 and 45 minutes, `atMinutes` gets 15 × 60 = 900, and the end lies 45 × 60 000 = 2
    // 700 000 ms after the start. Both are then written in UTC.
    const start = atMinutes(addDays(Date.now(), days), hour * 60);
    return { start: new Date(start).toISOString(), end: new Date(start + minutes * 60_000).toISOString() };
  });

/** Puts an event into the user's calendar, from where they can take it again. */
export async function book(ruvo: Reply, input: EventInput) {
  const { account } = ruvo;
  // `change` hands back the event that `createEvent` made, so the card shows what was stored and
  // not the raw input.
  const { id, title, start, end, calendarId, attendees } = change(account, 'events', (records) =>
    createEvent(records, input),
  );
  const guests = attendees.map(({ email }) => email);
  // The change id is read right after the change, with nothing awaited in between. An `await`
  // before it would let another change get to the front of the list, and the card would point to
  // the wrong one.
  await ruvo.use(
    'calendar_create_event',
    { title },
    {
      card: { kind: 'event', id, changeId: changesOf(account)[0]?.id },
      event: { title, start, end, calendarId, guests },
    },
  );
}

export const bookedEvent: Scene = {
  cue: 'coffee with mo',
  shows: 'an event in your calendar, which can be undone, and free times for another',
  play: async (ruvo) => {
    const span = (days: number, hour: number, minutes: number) => spanOf(ruvo.account, days, hour, minutes);
    const attendees = [{ email: 'mo@company.example' }];
    await book(ruvo, { title: 'Coffee with Mo', ...span(4, 15, 45), attendees });
    // These are offers. Unlike the coffee above, none of the three slots is put into the calendar
    // here.
    await ruvo.use(
      'calendar_find_time',
      { title: 'Read Mo’s draft' },
      {
        card: { kind: 'find_time' },
        slots: [span(1, 9, 60), span(1, 11, 60), span(2, 9, 60)],
      },
    );
    await ruvo.say('Coffee is in your calendar. When would you like to read the draft?');
  },
};

const FIRST_TODOS = ['Call somebody you miss', 'Look through the post', 'Go for a walk'];

export const plannedDay: Scene = {
  cue: 'plan my day',
  shows: 'your todos, and time for them',
  play: async (ruvo) => {
    const { account } = ruvo;
    const records = timeOf(account);
    // Both keys are worked out in the account's zone, where the date can differ from that of the
    // machine.
    const days = inZoneOf(account, () => [0, 1].map((more) => dayKey(addDays(Date.now(), more))));
    const [today = '', tomorrow = ''] = days;
    const open = () => {
      const { overdue, today: due, anytime } = todaySections([...records.todos.values()], today);
      const first = [...overdue, ...due];
      return first.length > 0 ? first : anytime;
    };
    const isEmpty = open().length === 0;
    if (isEmpty) {
      for (const title of FIRST_TODOS) {
        change(account, 'todos', () => createTodo(records, { title, plannedFor: today }));
      }
    }
    const listed = open();
    const named = listed.map(({ id, title }) => ({ id, title }));
    await ruvo.use('todo_list', {}, { card: { kind: 'todos' }, todos: named });
    const wanted = listed.filter((todo) => !eventFor(records, todo));
    if (wanted.length === 0) return ruvo.say('All of it has its time in your calendar already.');
    const ids = wanted.map(({ id }) => id);
    const blocks = inZoneOf(account, () => planDay(records, tomorrow, ids));
    const unplaced = wanted.filter(({ id }) => !blocks.some(({ todoId }) => todoId === id));
    await ruvo.use('todo_plan_day', {}, { card: { kind: 'plan_day' }, blocks, unplaced });
    const begun = isEmpty ? 'Nothing was planned for today, so I wrote down a few things. ' : '';
    await ruvo.say(`${begun}This would fit tomorrow morning.`);
  },
};

export const ownWork: Scene = {
  cue: 'by yourself',
  shows: 'what the assistant does by itself, to be switched on and off',
  play: async (ruvo) => {
    const all = [...timeOf(ruvo.account).automations.values()].map(({ record }) => record);
    const listed = all.map((record) => ({ name: record.name, when: whenOf(record) }));
    const [first] = all;
    // Without automations there is no single card, just the empty list below. `listed` keeps the
    // order of `all`, so `listed[0]` describes `first`.
    if (first) {
      await ruvo.use(
        'automation_get',
        {},
        { card: { kind: 'automation', id: first.id }, automation: listed[0] },
      );
    }
    await ruvo.use('automation_list', {}, { card: { kind: 'automations' }, automations: listed });
    await ruvo.say('That’s all for now.');
  },
};
