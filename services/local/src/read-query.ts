/*
 * Runs the query through a zod schema and returns the parsed values, or throws a 400 `Refusal`
 * whose message joins all the issues.
 */
import type { z } from 'zod';
import type { Call } from './app';
import { Refusal } from './refusal';

/** The request's query, checked against its record. */
export function readQuery<T>(c: Call, record: z.ZodType<T>): T {
  const { data, error } = record.safeParse(c.req.query());
  if (!error) return data;
  const message = error.issues.map((issue) => `${issue.path.join('.')}: ${issue.message}`).join('; ');
  throw new Refusal(400, 'invalid', message);
}
