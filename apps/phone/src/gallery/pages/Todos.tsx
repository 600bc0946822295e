import { atMinutes } from '@ruvo/client/time/days';
import { useState } from 'react';
import { suggestTimes } from '#/features/calendar/suggested-times';
import { TodayList } from '#/features/calendar/today/TodayList';
import { todos } from '#/features/time/todos';
import { sampleTodo, today } from '#/gallery/sample-time';

/**
 * Takes fractions of an hour: 14.5 is passed on as 870 minutes.
 */
const at = (hours: number) => new Date(atMinutes(Date.now(), hours * 60)).toISOString();

/**
 * A function, so the times are worked out when the page opens and not on import.
 */
const samples = () => [
  sampleTodo('a', 'Answer the landlord', { dueDate: '2020-01-01', priority: 3 }),
  sampleTodo('b', 'Send Mo the draft', { dueAt: at(17), priority: 2, carriedOver: true }),
  sampleTodo('c', 'Buy bread and coffee', { plannedFor: today(), syncState: 'error' }),
  sampleTodo(
    'd',
    'Water the tomatoes before the sun is up, and give the seedlings in the hall some of it, but not the basil',
    { plannedFor: today() },
  ),
  sampleTodo('e', 'Find three quiet places for a weekend', {
    assignee: 'ruvo',
    runStatus: 'running',
    sessionId: 'chat',
  }),
  sampleTodo('f', 'Book the train', { assignee: 'ruvo', runStatus: 'needs_input', sessionId: 'chat' }),
  sampleTodo('g', 'Look for a new desk lamp'),
  sampleTodo('h', 'Take out the bins', { doneAt: at(0) }),
];

const plan = () => [
  { id: 'plan_b', title: 'Send Mo the draft', start: at(14), end: at(14.5), source: 'plan_day' },
  { id: 'plan_a', title: 'Answer the landlord', start: at(15), end: at(15.5), source: 'plan_day' },
];

/** A day with a bit of everything. */
export function Todos() {
  // The initializer runs during the first render, before TodayList renders, so the list finds its
  // data at once. An effect would come too late for that.
  useState(() => {
    todos.take(samples(), todos.moment());
    suggestTimes(plan());
  });
  return <TodayList />;
}
