import { addDays, atMinutes } from '@ruvo/client/time/days';
import { useState } from 'react';
import { TimeCards } from '#/features/thread/results/time/TimeCards';
import { returned, toolStep } from '#/features/thread/steps/testing/tool-step';
import { automations } from '#/features/time/automations';
import { todos } from '#/features/time/todos';
import '#/gallery/pretended-features';
import { Specimen } from '#/gallery/Specimen';
import { sampleAutomation, sampleTodo } from '#/gallery/sample-time';

/**
 * A time tomorrow, counted in hours: at(9.5) passes 570 minutes. The specimens call it as the
 * module loads, so their day is fixed from then on.
 */
const at = (hours: number) => new Date(atMinutes(addDays(Date.now(), 1), hours * 60)).toISOString();
/**
 * span(14, 2) runs from at(14) to at(16).
 */
const span = (hours: number, length = 1) => ({ start: at(hours), end: at(hours + length) });
const LONG = 'A long walk along the river with everybody who has ever asked whether they may come along';

const call = (tool: string, result: Record<string, unknown>) => toolStep(tool, {}, returned(result));

/**
 * Lays the given fields over a card that already has its kind and changeId. The second parameter
 * hides the function's own name inside it.
 */
const event = (card: object, event: object) =>
  call('calendar_event', { card: { kind: 'event', changeId: 'change', ...card }, event });

const SPECIMENS = {
  'An event': [
    event({ id: 'coffee' }, { title: 'Coffee with Mo', ...span(15), guests: ['mo'] }),
    event({ deleted: true }, { title: LONG, start: '2030-05-01', allDay: true, sync: 'pending' }),
  ],
  'Events and free times': [
    call('calendar_list', {
      card: { kind: 'events' },
      events: [
        { title: 'Stand-up', start: at(9.5) },
        { title: LONG, start: '2030-05-01' },
      ],
      more: 6,
    }),
    call('calendar_find_time', { card: { kind: 'find_time' }, slots: [span(9), span(11), span(14, 2)] }),
    call('calendar_find_time', { card: { kind: 'find_time' } }),
  ],
  Todos: [
    call('todo_list', {
      card: { kind: 'todos' },
      todos: [
        { id: 'lamp', title: '' },
        { id: 'bins', title: '' },
        { id: 'gone', title: LONG },
      ],
    }),
    call('todo_plan_day', {
      card: { kind: 'plan_day' },
      blocks: [
        { todoId: 'lamp', ...span(9) },
        { title: LONG, ...span(10) },
      ],
      unplaced: [1, 2],
    }),
  ],
  Automations: [
    call('automation_create', { card: { kind: 'automation', id: 'news', changeId: 'change' } }),
    call('automation_delete', {
      card: { kind: 'automation', deleted: true },
      automation: { name: LONG, when: 'Every day at 8 am', lastStatus: 'failed' },
    }),
    call('automation_list', {
      card: { kind: 'automations' },
      automations: [{ name: 'Morning news', when: 'Weekdays at 8 am' }, { name: LONG }],
    }),
  ],
};

/** What the assistant's time tools bring into a chat. */
export function TimeResults() {
  // The initializer is used for its timing, not its value: it runs during the first render, before
  // the cards below are rendered, so they find the samples at once. An effect would come after
  // that first render. The ids have to match those in SPECIMENS.
  useState(() => {
    todos.hear(sampleTodo('lamp', 'Look for a new desk lamp'));
    todos.hear(sampleTodo('bins', 'Take out the bins', { doneAt: at(0) }));
    automations.hear(sampleAutomation('news'));
  });
  return Object.entries(SPECIMENS).map(([title, calls]) => (
    <Specimen key={title} title={title} bare>
      <TimeCards calls={calls} />
    </Specimen>
  ));
}
