// What the review modes are called beside a chat, and what each means in a line.

import { type ReviewMode, reviewModeInfo } from '@ruvo/protocol/safety/review-modes';

export const MODE_LINE: Record<ReviewMode, string> = {
  manual: 'Asks before anything risky.',
  smart: 'Asks only when something is truly risky.',
  auto: 'Never asks. Paying still needs your approval.',
};

/** A short name. Servers may still send the mode under its old one. */
export const modeName = (mode: string) => (mode === 'manual' ? 'Ask' : reviewModeInfo(mode).short);
