/*
 * Checks which steps get a row, when they fold, and how many are counted as hidden. A table runs
 * groupRows over the same few groups with different views, and a separate test covers shownSteps.
 */
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { groupRows, shownSteps } from './group-rows';
import { toolStep } from './testing/tool-step';

/**
 * The ids are the positions, so "13" in the table means the second and the fourth step.
 */
const steps = (...kinds: ToolStep['status'][]) =>
  kinds.map((status, index) => toolStep('terminal', null, { id: String(index), status }));

/**
 * Null for `unfolded` means nobody has chosen yet. False is a choice, and it outweighs an opened
 * step.
 */
const untouched = { opened: null, expanded: false, unfolded: null };
const four = steps('done', 'failed', 'done', 'done');
const working = steps('done', 'done', 'running');

test.each([
  ['at work only the newest has a row', four, false, untouched, '3', 3],
  ['so has the one that is being read', four, false, { ...untouched, opened: '1' }, '13', 2],
  ['all have one when asked for', four, false, { ...untouched, expanded: true }, '0123', 0],
  ['once settled they lie folded', four, true, untouched, 'folded 0123', 0],
  ['unless somebody reads one', four, true, { ...untouched, opened: '1' }, '13', 2],
  ['or all of them', four, true, { ...untouched, expanded: true }, '0123', 0],
  [
    'until they fold them themselves',
    four,
    true,
    { ...untouched, opened: '1', unfolded: false },
    'folded 0123',
    0,
  ],
  ['and never while one runs', working, true, untouched, '2', 2],
  ['a single one is never folded', steps('done'), true, untouched, '0', 0],
])('%s', (_, calls, settled, view, expected, hidden) => {
  const { rows, folded, hidden: out } = groupRows(calls, settled, view);
  // Folded rows are still returned, which gives "folded 0123" with 0 hidden.
  expect((folded ? 'folded ' : '') + rows.map(({ id }) => id).join('')).toBe(expected);
  expect(out).toBe(hidden);
});

// With a real command present, search and plan both drop out. Without one, all calls come back in
// their order.
test('bookkeeping has rows only where there is nothing else', () => {
  const search = toolStep('mcp_tools_tool_search', null);
  const plan = toolStep('project_board', { todos: [] });
  const command = toolStep('terminal', { command: 'ls' });
  expect(shownSteps([search, command, plan])).toEqual([command]);
  expect(shownSteps([search, plan])).toEqual([search, plan]);
});
