import type { z } from 'zod';
import type { Call } from './app';
import { Refusal } from './refusal';

/** The request's JSON, checked against its record; a refusal names each field that breaks it. */
export async function readBody<T>(c: Call, record: z.ZodType<T>): Promise<T> {
  const body: unknown = await c.req.json().catch(() => undefined);
  const { data, error } = record.safeParse(body);
  if (!error) return data;
  const fields = error.issues.map(({ path, message }) => ({ path: path.join('.'), message }));
  const message = fields.map((field) => `${field.path || 'body'}: ${field.message}`).join('; ');
  throw new Refusal(400, 'invalid', message, { details: { fields } });
}
