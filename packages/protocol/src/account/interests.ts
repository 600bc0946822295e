import { z } from 'zod';

/** What a new user can say the assistant should help with. */
export const INTERESTS = [
  'email',
  'work',
  'travel',
  'research',
  'writing',
  'files',
  'coding',
  'school',
  'home',
] as const;

export const InterestSchema = z.enum(INTERESTS);
export type Interest = z.infer<typeof InterestSchema>;
