// What fields of many records have in common.

import { z } from 'zod';

/** A text that isn't empty. */
export const text = (max: number) => z.string().min(1).max(max);

/** A text that says something. The blanks around it are dropped. */
export const trimmed = (max: number, min = 1) => z.string().trim().min(min).max(max);

/** A text that may be empty. */
export const shortText = (max: number) => z.string().max(max);

/** An ISO 8601 date and time in UTC, with the letter Z. */
export const DateTime = z.iso.datetime();
