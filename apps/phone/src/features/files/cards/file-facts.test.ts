/*
 * Checks the line of facts for known and unknown kinds, for one page and several, and for a count
 * of zero, which leaves the last part out.
 */
import { expect, test } from 'vitest';
import { factsOf } from './file-facts';

const MB = 1024 * 1024;

test.each([
  [{ kind: 'presentation', size: 2 * MB, pages: 12 }, 'Presentation · 2 MB · 12 slides'],
  [{ kind: 'spreadsheet', size: 1536, pages: 1 }, 'Spreadsheet · 1.5 KB · 1 sheet'],
  [{ kind: 'pdf', size: 0, pages: 0 }, 'PDF · 0 B'],
  [{ kind: 'something new', size: 10, pages: 2 }, 'File · 10 B · 2 pages'],
])('%j reads "%s"', (info, facts) => {
  // The size holds a no-break space, which becomes a plain one here so that the table can be
  // written with ordinary spaces.
  expect(factsOf({ id: '', name: '', mime: '', ...info }).replaceAll('\u00A0', ' ')).toBe(facts);
});
