/*
 * Checks the wording of the day's headline: singular and plural, joined clauses, and sentences
 * left out at zero.
 */
import { expect, test } from 'vitest';
import { headlineOf } from './headline';

/**
 * `headlineOf` looks only at the lengths of the lists, so arrays without contents are enough.
 */
const day = (apps: number, read: number, changed: number, commands: number, approvedCount: number) =>
  headlineOf({
    apps: Array(apps),
    filesRead: Array(read),
    filesChanged: Array(changed),
    commands,
    approvedCount,
    empty: false,
  });

test.each([
  [
    day(3, 1, 0, 2, 4),
    'Today Ruvo used 3 apps and sites, read 1 file and ran 2 commands. You approved 4 actions.',
  ],
  [day(1, 1, 0, 0, 1), 'Today Ruvo used 1 app or site and read 1 file. You approved 1 action.'],
  [day(0, 0, 2, 0, 0), 'Today Ruvo changed 2 files.'],
  [day(0, 0, 0, 0, 0), ''],
])('a day reads "%s"', (headline, expected) => {
  expect(headline).toBe(expected);
});
