/*
 * Checks the share and the text of meters, also outside their range.
 */
import { expect, test } from 'vitest';
import { meterReading } from './meter-reading';

// A max of 0 counts as 100, an empty display as none. Only the share is clamped: 12 of 10 keeps
// its own words.
test.each([
  [
    { value: 2, max: 8 },
    { max: 8, share: 0.25, shown: '25%' },
  ],
  [{ value: 33.25 }, { max: 100, share: 0.3325, shown: '33%' }],
  [
    { value: 9, max: 0 },
    { max: 100, share: 0.09, shown: '9%' },
  ],
  [
    { value: 12, max: 10, display: '12 of 10' },
    { max: 10, share: 1, shown: '12 of 10' },
  ],
  [
    { value: -1, max: 10, display: '' },
    { max: 10, share: 0, shown: '0%' },
  ],
])('a meter with %j reads %j', (node, reading) => {
  expect(meterReading({ type: 'meter', label: '', ...node })).toEqual(reading);
});
