// The keys of the plain key-value store that belong to this phone and not to the account: a sign-out keeps them.

import { HAPTICS_KEY } from '#/platform/haptics-key';
import { ANSWERED_KEY } from '#/platform/notice';

/** The chosen server. */
export const SERVER_KEY = 'ruvo.server.v1';
/** Whether to think longer before answering. */
export const THINKING_KEY = 'ruvo.thinking';
/** The place to which the next sign-in leads. */
export const WANTED_PLACE_KEY = 'ruvo.wantedPlace.v1';

/** The notifications that were answered last. */
export const ANSWERED_NOTICES_KEY = 'ruvo.notices.done.v1';

/** Says that this isn't the first start. */
export const INSTALLED_KEY = 'ruvo.installed.v1';

export const DEVICE_PREF_KEYS: readonly string[] = [
  HAPTICS_KEY,
  SERVER_KEY,
  'ostrel.onboarding.v1',
  'ostrel.shake.v1',
  'ruvo.push.stale.v1',
  THINKING_KEY,
  WANTED_PLACE_KEY,
  INSTALLED_KEY,
  ANSWERED_KEY,
  ANSWERED_NOTICES_KEY,
];
