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

export type Interest = (typeof INTERESTS)[number];
