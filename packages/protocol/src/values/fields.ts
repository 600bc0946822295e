// What fields of many records have in common.

import { z } from 'zod';

/** A text that isn't empty. */
export const text = (max: number) => z.string().min(1).max(max);

/** An ISO 8601 date and time in UTC, with the letter Z. */
export const DateTime = z.iso.datetime();
