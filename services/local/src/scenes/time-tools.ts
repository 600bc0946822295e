// What the assistant does with the calendar, the todos and the automations, shown as cards.

import { addDays, atMinutes, dayKey } from '@ruvo/client/time/days';
import { todaySections } from '@ruvo/client/time/todo-sections';
import { change, changesOf } from '../time/changes';
import { createEvent } from '../time/events';
import { timeOf } from '../time/time-records';
import type { Scene } from './scene';

const span = (days: number, hour: number, minutes: number) => {
  const start = atMinutes(addDays(Date.now(), days), hour * 60);
  return { start: new Date(start).toISOString(), end: new Date(start + minutes * 60_000).toISOString() };
};

export const bookedEvent: Scene = {
  cue: 'coffee with mo',
  shows: 'an event in your calendar, which can be undone, and free times for another',
  play: async (ruvo) => {
    const { account } = ruvo;
    const event = change(account, 'events', (records) =>
      createEvent(records, {
        title: 'Coffee with Mo',
        ...span(4, 15, 45),
        attendees: [{ email: 'mo@company.example' }],
      }),
    );
    const { id, title, start, end, calendarId } = event;
    await ruvo.use(
      'calendar_create_event',
      { title },
      {
        card: { kind: 'event', id, changeId: changesOf(account)[0]?.id },
        event: { title, start, end, calendarId, guests: ['mo@company.example'] },
      },
    );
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

export const plannedDay: Scene = {
  cue: 'plan my day',
  shows: 'your todos, and time for them',
  play: async (ruvo) => {
    const { todos } = timeOf(ruvo.account);
    const { overdue, today } = todaySections([...todos.values()], dayKey(Date.now()));
    const wanted = [...overdue, ...today].map(({ id, title }) => ({ id, title }));
    await ruvo.use('todo_list', {}, { card: { kind: 'todos' }, todos: wanted });
    await ruvo.use(
      'todo_plan_day',
      {},
      {
        card: { kind: 'plan_day' },
        blocks: wanted
          .slice(0, 2)
          .map(({ id, title }, index) => ({ todoId: id, title, ...span(1, 9 + index, 45) })),
        unplaced: wanted.slice(2),
      },
    );
    await ruvo.say('This would fit tomorrow morning.');
  },
};

export const ownWork: Scene = {
  cue: 'by yourself',
  shows: 'what the assistant does by itself, to be switched on and off',
  play: async (ruvo) => {
    const all = [...timeOf(ruvo.account).automations.values()].map(({ record }) => record);
    const listed = all.map(({ name, triggerText }) => ({ name, when: triggerText }));
    const [first] = all;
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
