import type { Interest } from '@ruvo/protocol/account/interests';

/** In the order in which they are offered. */
export const INTEREST_LABELS: Record<Interest, string> = {
  email: 'Email & calendar',
  work: 'Work & teams',
  travel: 'Travel',
  research: 'Research & shopping',
  // The mark tells it from what Ruvo does just now, which is another word in some languages.
  writing: 'Writing\u200b',
  files: 'Docs & spreadsheets',
  coding: 'Coding',
  school: 'School & learning',
  home: 'Home & life',
};
