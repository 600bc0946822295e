// What the review modes are called beside a chat, what each means in a line, and its icon.

import { type ReviewMode, reviewModeInfo } from '@ruvo/protocol/safety/review-modes';
import type { IconName } from '#/design/icons/Icon';

export const MODE_LINE: Record<ReviewMode, string> = {
  manual: 'Asks before anything risky.',
  smart: 'Asks only when something is truly risky.',
  auto: 'Never asks. Paying still needs your approval.',
};

export const MODE_ICON: Record<ReviewMode, IconName> = {
  manual: 'shield-outline',
  smart: 'shield-checkmark-outline',
  auto: 'shield-half-outline',
};

/** A short name. Servers may still send the mode under its old one. */
export const modeName = (mode: string) => (mode === 'manual' ? 'Ask' : reviewModeInfo(mode).short);
