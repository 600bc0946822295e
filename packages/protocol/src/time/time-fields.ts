// The fields that calendar, todos and automations have in common.

import { z } from 'zod';
import { shortText, text } from '../values/fields';
import { isRealDate } from './real-date';
import { recurrenceError } from './recurrence';
import { isValidTimezone } from './time-zone';

export const RecordId = text(80);
/** With "Z" or an offset: without one nobody knows which moment is meant. */
export const Moment = z.iso.datetime({ offset: true });
export const CalendarDate = z.string().refine(isRealDate, 'not a real calendar date (YYYY-MM-DD)');
export const ClockTime = z
  .string()
  .regex(/^(?:[01]\d|2[0-3]):[0-5]\d$/, 'time must be HH:MM (00:00 to 23:59)');
export const Color = z.string().regex(/^#[\da-f]{6}$/i);
export const TimeZone = z.string().max(60).refine(isValidTimezone, 'unknown time zone');
export const ClockSpan = z.object({ start: ClockTime, end: ClockTime });

export const RecurrenceLines = z
  .array(shortText(500))
  .max(10)
  .superRefine((lines, { addIssue }) => {
    const message = recurrenceError(lines);
    if (message) addIssue({ code: 'custom', message });
  });
