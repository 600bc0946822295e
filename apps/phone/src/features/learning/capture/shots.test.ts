/*
 * Checks the list functions for photographed pages and for the questions matched to them. The
 * pages are built through addShot and patchShot themselves, so each has a real key, and toBe is
 * used where the very same list must come back.
 */
import { expect, test } from 'vitest';
import {
  addShot,
  allSent,
  type CaptureShot,
  defaultAssignment,
  followQuestions,
  patchShot,
  pendingShots,
  retakeShot,
  toggleQuestion,
  unassigned,
} from './shots';

const photo = (uri: string) => ({ uri, w: 3, h: 4, mime: 'image/jpeg' });
const shots = (...statuses: CaptureShot['status'][]) =>
  statuses.reduce<readonly CaptureShot[]>((list, status) => {
    const added = addShot(list, photo(`page-${list.length}`));
    return patchShot(added, added.at(-1)?.key ?? '', { status });
  }, []);

test('pages keep their place, and a full list takes no more', () => {
  const [first, second] = shots('sent', 'error');
  if (!first || !second) throw new Error('no pages');
  const { list, replaced } = retakeShot([{ ...first, itemId: 'item' }, second], first.key, photo('again'));
  expect(replaced?.itemId).toBe('item');
  expect(list).toMatchObject([{ uri: 'again', status: 'local' }, { key: second.key }]);
  // The retaken page is built from the new photo alone, so the old upload's itemId can't cling to
  // it.
  expect(list[0]).not.toHaveProperty('itemId');
  expect(list[0]?.key).not.toBe(first.key);
  const full = shots('sent', 'sent');
  expect(addShot(full, photo('more'), 2)).toBe(full);
});

test('what is still to be sent', () => {
  expect(pendingShots(shots('local', 'uploading', 'sent', 'error')).map(({ status }) => status)).toEqual([
    'local',
    'error',
  ]);
  expect([allSent([]), allSent(shots('sent', 'error')), allSent(shots('sent'))]).toEqual([
    false,
    false,
    true,
  ]);
});

test('questions are spread over the pages', () => {
  const spread = (pages: number, ids: string) =>
    defaultAssignment(pages, [...ids]).map((page) => page.join(''));
  // Question i goes to page floor(i * pages / count): with 3 pages and 5 questions, 0, 0.6, 1.2,
  // 1.8 and 2.4 give pages 0, 0, 1, 1 and 2.
  expect([spread(3, 'abcde'), spread(5, 'ab'), spread(2, ''), spread(0, 'ab')]).toEqual([
    ['ab', 'cd', 'e'],
    ['a', '', 'b', '', ''],
    ['', ''],
    [],
  ]);
  const without = toggleQuestion([['a'], ['b']], 0, 'a');
  expect(unassigned(without, ['a', 'b'])).toEqual(['a']);
  expect(toggleQuestion(without, 0, 'a')).toEqual([['a'], ['b']]);
});

test('matches follow the questions', () => {
  const matches = [['a', 'b'], ['c']];
  // A new question alone changes nothing, and one that is gone is filtered out. Only when no match
  // is left are the questions spread anew.
  expect(followQuestions(matches, ['c', 'b', 'a', 'd'])).toBe(matches);
  expect(followQuestions(matches, ['b', 'd'])).toEqual([['b'], []]);
  expect(followQuestions(matches, ['d', 'e'])).toEqual([['d'], ['e']]);
});
