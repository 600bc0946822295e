/*
 * Checks that the old text is cut off only when it was emptied just now and the new text continues
 * it.
 */
import { expect, test } from 'vitest';
import { lettersSince } from './late-letters';

test.each([
  ['a letter that came before the field was emptied', 'sunflower', 20, 'sunflowerk', 'k'],
  ['the same letter, typed again', 's', 20, 's', 's'],
  ['a longer text, pasted later', 'sun', 2000, 'sunflower', 'sunflower'],
  ['another text', 'sunflower', 20, 'k', 'k'],
])('%s', (_, spent, since, held, expected) => expect(lettersSince(spent, since, held)).toBe(expected));
