/*
 * Covers how words become shown text, and how `speak` joins them into one label.
 */
import { expect, test, vi } from 'vitest';
import { speak } from './speak';
import { textOf, verbatim } from './verbatim';

// This trims its key too, so the blanks expected around "oder" can only come from `textOf` putting
// them back.
vi.mock('#/i18n/lookup', () => ({
  tr: (text: string) =>
    new Map([
      ['Notes', 'Notizen'],
      ['or', 'oder'],
    ]).get(text.trim()) ?? text,
}));

test('interface texts are looked up and keep the blanks around them; people’s words stay', () => {
  expect(textOf('Notes')).toBe('Notizen');
  expect(textOf(' or\n')).toBe(' oder\n');
  expect(textOf('Lisbon ')).toBe('Lisbon ');
  expect(textOf(verbatim('Notes'))).toBe('Notes');
});

test('a spoken label joins what there is', () => {
  expect(textOf(speak('Notes', '', undefined, verbatim('Notes'), 0, 3))).toBe('Notizen. Notes. 3');
  // The joining ". " shrinks to a blank after ":" and "?".
  expect(textOf(speak('Ask:', 'Why?', 'Notes'))).toBe('Ask: Why? Notizen');
  expect(textOf(speak())).toBe('');
});
