/*
 * Checks that space around a name is ignored, that an emoji counts as one letter and that a blank
 * name gives "?".
 */
import { expect, test } from 'vitest';
import { initialsOf } from './initials';

test.each([
  ['Ana de Sousa', 'AD'],
  ['  iris ', 'I'],
  ['émile zola', 'ÉZ'],
  ['🦊 Fox', '🦊F'],
  ['', '?'],
  [' \n ', '?'],
])('%j is drawn as %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});
