/*
 * Checks which style keys go to the outer and the inner part, and what the inner one gains to fill
 * its place.
 */
import { expect, test } from 'vitest';
import { splitLayout } from './split-layout';

test('the place goes outside, the look inside, and the look fills a place that was given', () => {
  expect(splitLayout([{ margin: 8, backgroundColor: 'red' }, { padding: 4 }])).toEqual([
    { margin: 8 },
    { backgroundColor: 'red', padding: 4 },
  ]);
  expect(splitLayout({ width: 120 })).toEqual([{ width: 120 }, { width: '100%' }]);
  // Height isn't among the outer keys, so it stays with the look, while flex makes that stretch.
  expect(splitLayout({ flex: 1, height: 44 })).toEqual([{ flex: 1 }, { height: 44, alignSelf: 'stretch' }]);
  expect(splitLayout({ alignSelf: 'stretch' })).toEqual([
    { alignSelf: 'stretch' },
    { alignSelf: 'stretch', flexGrow: 1 },
  ]);
  expect(splitLayout(undefined)).toEqual([{}, {}]);
});
