/*
 * Pins down what a press says in the chat. Each row gives the values that were filled in and the
 * text expected for them. The press has the action id "pick" and the label "Go" throughout, so the
 * rows differ only in what the nodes of `spec` make of the values.
 */
import { expect, test } from 'vitest';
import { actionChipText } from './action-chip-text';
import type { CardSpec } from './card-spec';

/**
 * "__proto__" is an id that a plain object used as a table of names would not look up properly.
 */
const options = [
  { id: '__proto__', label: 'One', title: 'First' },
  { id: 'b', label: 'Two', title: 'Second' },
];
const hunks = ['1', '2', '3'].map((id) => ({ id, ours: [], theirs: [] }));
/**
 * The choice stands inside a section, so it is found only by walking nested nodes.
 */
const spec: CardSpec = {
  schema: 'ruvo-ui/1',
  title: 'T',
  summary: 'S',
  body: [
    { type: 'section', children: [{ type: 'choice', id: 'choice', options }] },
    { type: 'compare', id: 'compare', options, action: 'pick' },
    { type: 'checklist', id: 'list', items: options },
    { type: 'calendar_slots', id: 'slot', slots: [{ id: 's', day: 'Mon', time: '9:00' }] },
    { type: 'diff', id: 'diff', file: 'a/b/notes.md', hunks },
  ],
};

// "more" is left out because two texts are the limit, while '' and true say nothing. In the last
// row "Go · " takes 5 of 120 characters, which leaves 115.
test.each([
  [{}, 'Go'],
  [{ name: 'Ann', empty: '', sure: true, age: 30, more: 'no' }, 'Go · Ann · 30'],
  [{ choice: ['b', '__proto__', 'gone'] }, 'Go · Two, One, gone'],
  [{ list: ['b'] }, 'Go · 1/2'],
  [{ slot: 's' }, 'Go · Mon 9:00'],
  [{ name: 'Ann', compare: 'b' }, 'Second'],
  [{ diff: { 1: 'ours', 2: 'ours' } }, 'Go · notes.md: Keep mine'],
  [{ diff: { 1: { choice: 'edit', lines: [] } } }, 'Go · notes.md: Edited'],
  [{ diff: { 1: 'ours', 2: 'both', 3: 'both' } }, 'Go · notes.md: 3 resolved'],
  [{ name: 'x'.repeat(200) }, `Go · ${'x'.repeat(115)}`],
])('a press with %j says %s', (values, text) => {
  const press = {
    type: 'ui_action',
    card_id: 'c',
    version: 1,
    action_id: 'pick',
    label: 'Go',
    values,
  } as const;
  expect(actionChipText(press, spec)).toBe(text);
});
