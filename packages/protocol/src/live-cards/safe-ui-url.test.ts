/*
 * Runs safeUiUrl over a table of values, each with the answer it must give.
 */
import { expect, test } from 'vitest';
import { safeUiUrl } from './safe-ui-url';

// The long values sit just past the edges: 201 characters after ruvo-file: fail where 200 pass,
// and 20 + 2029 = 2049 exceeds 2048.
test.each([
  ['https://example.com/a?b#c', true],
  ['HTTPS://example.com', true],
  ['ruvo-file:f_1/a.png', true],
  [`ruvo-file:${'a'.repeat(200)}`, true],
  [`ruvo-file:${'a'.repeat(201)}`, false],
  ['ruvo-file:', false],
  ['ruvo-file:a/../b', false],
  ['ruvo-file:a?b', false],
  ['ruvo-file:a\n', false],
  ['http://example.com', false],
  ['https://me@example.com', false],
  ['https://:secret@example.com', false],
  ['https://', false],
  ['javascript:alert(1)', false],
  [`https://example.com/${'a'.repeat(2029)}`, false],
  [['https://example.com'], false],
])('a card may name %j: %s', (value, safe) => expect(safeUiUrl(value)).toBe(safe));
