/*
 * Checks how present parts become one line in either reading direction.
 */
import { afterEach, expect, test } from 'vitest';
import { joined } from './joined';
import { setLocale } from './lookup';

// The language is shared module state, so Arabic would leak into later tests.
afterEach(() => setLocale('en'));

test('a line runs the way of the layout, and leaves out what is missing', async () => {
  const parts = ['Kijiji', undefined, 'مستعمل', '', '18:00–01:00'];
  expect(joined(...parts)).toBe('Kijiji · مستعمل · 18:00–01:00');
  await setLocale('ar');
  // The hours hold no letter, so they get no isolating marks.
  expect(joined(...parts)).toBe('\u200F\u2068Kijiji\u2069 · \u2068مستعمل\u2069 · 18:00–01:00');
  expect(joined('', null)).toBe('');
});
