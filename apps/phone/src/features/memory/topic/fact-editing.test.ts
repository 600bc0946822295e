/*
 * Checks how stored facts are shown for editing and what is stored afterwards.
 */
import { expect, test } from 'vitest';
import { factEditing } from './fact-editing';

test.each([
  ['The user likes tea.', 'You like tea.', 'You like green tea.', 'I like green tea.'],
  [
    'Dana said: I will pay you.',
    'Dana said: I will pay you.',
    'Dana said: I paid you.',
    'Dana said: I paid you.',
  ],
  ['Likes tea.', 'Likes tea.', 'Likes coffee.', 'Likes coffee.'],
])('%j is edited as %j, and never turned round', (stored, initial, typed, sent) => {
  const editing = factEditing(stored);
  expect(editing.initial).toBe(initial);
  expect(editing.newText(typed)).toBe(sent);
  // Saving the shown wording untouched must give null, even where it differs from the stored one.
  expect(editing.newText(initial)).toBeNull();
});
