/*
 * Checks what one press makes of each setting, above all at the limits and with a time that can't
 * be read.
 */
import { type CalendarSettings, DEFAULT_CALENDAR_SETTINGS } from '@ruvo/protocol/time/calendar';
import { expect, test } from 'vitest';
import { stepBrief, stepLength, stepWorkEnd, stepWorkStart } from './setting-steps';

/**
 * Each row holds the step, what differs from the default settings, the direction and the expected
 * value. 'late' falls back to 09:00, hence 09:30.
 */
const rows: [typeof stepLength, Partial<CalendarSettings>, 1 | -1, string | number][] = [
  [stepWorkStart, { workStart: '16:30' }, 1, '16:30'],
  [stepWorkStart, { workStart: '09:15' }, -1, '08:45'],
  [stepWorkStart, { workStart: 'late' }, 1, '09:30'],
  [stepWorkEnd, { workEnd: '09:30' }, -1, '09:30'],
  [stepWorkEnd, { workEnd: '23:30' }, 1, '23:30'],
  [stepLength, { defaultDurationMin: 60 }, -1, 30],
  [stepLength, { defaultDurationMin: 15 }, -1, 5],
  [stepLength, { defaultDurationMin: 65 }, 1, 95],
  [stepLength, { defaultDurationMin: 480 }, 1, 480],
  [stepBrief, { morningBriefAt: '23:45' }, 1, '00:00'],
  [stepBrief, { morningBriefAt: '00:00' }, -1, '23:45'],
];

test.each(rows)('%o of %o by %i gives %s', (step, settings, by, expected) => {
  // Comparing all values of the patch also proves that it changes one field only.
  expect(Object.values(step({ ...DEFAULT_CALENDAR_SETTINGS, ...settings }, by))).toEqual([expected]);
});
