/*
 * Compares the route tables with the screen files on disk, in both directions: a file without an
 * entry fails, and so does an entry without a file.
 */
import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { ACCOUNT_ROUTES, OPEN_ROUTES } from './routes';

/**
 * Files in the tabs group all become '(tabs)', which the Set below reduces to one; names starting
 * with + or _ are no screens.
 */
const files = readdirSync(new URL('../app', import.meta.url), { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.tsx') && !/(^|\/)[+_]/.test(file))
  .map((file) => (file.startsWith('(tabs)') ? '(tabs)' : file.replace(/\.tsx$/, '')));

test('every screen says who may open it', () => {
  expect(Object.keys({ ...ACCOUNT_ROUTES, ...OPEN_ROUTES }).sort()).toEqual([...new Set(files)].sort());
});
