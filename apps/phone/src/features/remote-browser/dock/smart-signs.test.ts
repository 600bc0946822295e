/*
 * Checks that replaced signs turn back into typed ones, and that the page then gets the right
 * keys.
 */
import { typedInputs } from '@ruvo/client/remote-browser/key-input';
import { expect, test } from 'vitest';
import { plainSigns } from './smart-signs';

test.each([
  ['it’s „5“ “6” ‘7’ — mañana', `it's "5" "6" '7' -- mañana`],
  ['', ''],
])('%s was typed as %s', (shown, typed) => expect(plainSigns(shown)).toBe(typed));

test('a dash that stands for two goes into the page as the second, and takes both away', () => {
  const steps = ['a-', 'a—', 'a'].map(plainSigns);
  // Compares each text with the one before: "a-" to "a--" adds one sign, "a--" to "a" takes two.
  const sent = steps.slice(1).map((text, n) => typedInputs('t', steps[n] ?? '', text));
  const backspace = { tab: 't', type: 'key', key: 'Backspace' };
  expect(sent).toEqual([[{ tab: 't', type: 'text', text: '-' }], [backspace, backspace]]);
});
