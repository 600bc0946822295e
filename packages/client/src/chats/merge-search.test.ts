/*
 * Checks how local matches and server hits are merged into one list: which rows come first, which
 * snippet each gets, and when the input is returned untouched.
 */
import { expect, test } from 'vitest';
import { mergeSearch, searchable } from './merge-search';
import type { SessionRow } from './session-rows';
import type { SessionSearchHit } from './session-search';

const rows: SessionRow[] = [
  { id: 'a', title: 'Ferry to Sintra', preview: 'At nine' },
  { id: 'b', title: 'Taxes', workspace: { id: 'w', name: 'Home' } },
  { id: 'c', title: null, preview: 'The sferic pump' },
];
const hit = (sessionId: string, snippet = '', lastActive: number | null = null): SessionSearchHit => ({
  sessionId,
  title: `${sessionId} as found`,
  snippet,
  role: null,
  lastActive,
});

test('what the phone found keeps its place, and the rest follows in the server’s order', () => {
  // Rows a and c match on the phone, c through 'sferic', and stay on top. The server adds old, b
  // and bare in the order of their first hits; b reuses its known row. The first snippet that
  // isn't empty wins, so c takes its second.
  const found = mergeSearch(rows, ' FER', [
    hit('old', 'the >>>fer<<<ryman', 5),
    hit('c', ''),
    hit('b', 'a >>>fer<<<n'),
    hit('c', 'a >>>sfer<<<ic one'),
    hit('old', 'another >>>fer<<<n'),
    hit('bare'),
  ]);
  expect(found).toEqual([
    rows[0],
    { ...rows[2], snippet: 'a >>>sfer<<<ic one' },
    { id: 'old', title: 'old as found', last_active: 5, snippet: 'the >>>fer<<<ryman' },
    { ...rows[1], snippet: 'a >>>fer<<<n' },
    { id: 'bare', title: 'bare as found' },
  ]);
});

test('without words or hits the list stays the same object', () => {
  expect(mergeSearch(rows, '  ')).toBe(rows);
  expect(mergeSearch(rows, '', [])).toBe(rows);
});

test('a single letter is looked for on the phone alone', () => {
  expect([' f ', 'fe', '  '].map(searchable)).toEqual([false, true, false]);
});
