/*
 * Checks how an unfinished edit is brought onto a newer saved version, and which parts of it then
 * conflict.
 */
import { expect, test } from 'vitest';
import { clash, rebase } from './begun';

const from = { title: 'Lunch', notes: '', guests: ['Ana'] };

test.each([
  ['nothing was saved meanwhile', from, { title: 'Lunch ', notes: '' }, null],
  ['another part was saved', { ...from, notes: 'Cake' }, { title: 'Lunch ', notes: 'Cake' }, null],
  ['the same part was saved', { ...from, title: 'Dinner' }, { title: 'Lunch ' }, { title: 'Dinner' }],
  ['it was saved as it is here', { ...from, title: 'Lunch ' }, { title: 'Lunch ' }, null],
])('of a form, what its writer changed stays, when %s', (_, saved, value, newer) => {
  // Only the title differs from `from`, by its trailing blank. Rebasing takes the notes from
  // `saved` on both sides, so 'Cake' doesn't clash, while 'Dinner' differs from both 'Lunch' and
  // 'Lunch '.
  const written = rebase({ value: { ...from, title: 'Lunch ' }, from }, saved);
  expect(written.value).toMatchObject(value);
  expect(clash(written, saved)).toEqual(newer);
});

test('a text is one part', () => {
  const written = { value: 'ours', from: 'before' };
  expect(rebase(written, 'theirs')).toBe(written);
  expect([clash(written, 'theirs'), clash(written, 'before'), clash(written, 'ours')]).toEqual([
    'theirs',
    null,
    null,
  ]);
});
