/*
 * Checks how planOf folds the tool calls of a turn into one list. Each case gives the steps in
 * order and the entries expected after the last of them, flattened to strings so that a failure is
 * easy to read. Several cases start from the same first call and then replace its plan, merge into
 * it or leave it alone.
 */
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { toolStep } from '#/features/thread/steps/testing/tool-step';
import { planOf } from './plan';

/**
 * The second argument holds what a case needs besides the arguments: another name, a failed status
 * or a result.
 */
const call = (args: ToolStep['args'], more?: Partial<ToolStep>) => toolStep('todo', args, more);

/** The plan as "id status text". */
const planned = (...steps: ToolStep[]) =>
  planOf(steps).map(({ id, status, text }) => `${id} ${status} ${text}`);

/**
 * One entry has its words in content and the other in text, so both are read wherever this call is
 * used.
 */
const first = call({
  todos: [
    { id: 'a', content: 'Look', status: 'completed' },
    { id: 'b', text: 'Leap', status: 'in_progress' },
  ],
});

// In the merge, c is unknown and has no text, so it is dropped but still takes position 2; the
// entry without an id stands at 3 and gets that as its id.
test.each([
  ['a call replaces the plan', [first, call({ todos: [{ id: 'c', content: 'Rest' }] })], ['c pending Rest']],
  [
    'a merge changes entries in their place and adds those that have a text',
    [
      first,
      call({
        merge: true,
        todos: [
          { id: 'b', status: 'completed' },
          { id: 'a', content: 'Look twice' },
          { id: 'c' },
          { content: 'Rest' },
        ],
      }),
    ],
    ['a pending Look twice', 'b completed Leap', '3 pending Rest'],
  ],
  ['entries without a text are left out', [call({ todos: ['Look', null, { id: 'a' }] })], []],
  [
    'ids may be numbers, and only exact statuses count',
    [
      call({
        todos: [
          { id: 7, content: 'Look', status: 'Completed' },
          { content: 'Leap', status: 'cancelled' },
        ],
      }),
    ],
    ['7 pending Look', '1 cancelled Leap'],
  ],
  [
    'without arguments the result tells',
    [call(null, { result: { json: { todos: [{ content: 'Look' }] } } })],
    ['0 pending Look'],
  ],
  [
    'any tool may write the plan, and even a call that failed counts',
    [call({ todos: [{ content: 'Look' }] }, { name: 'project_board', status: 'failed' })],
    ['0 pending Look'],
  ],
  ['other tools don’t', [first, call({ text: 'Leap' }, { name: 'notes' })], planned(first)],
  ['a call without a list changes nothing', [first, call({ todos: 'Leap' })], planned(first)],
])('%s', (_, steps, plan) => {
  expect(planned(...steps)).toEqual(plan);
});
