// What people are told when the phone keeps something from the app.

import { notice } from '#/design/overlays/dialog';
import { offerSettings } from '#/features/shared/offer-settings';
import { HAS_APP_SETTINGS } from '#/platform/app-settings';

export const tellLocationIsOff = () =>
  offerSettings(
    'Location is off for Ruvo AI',
    'Turn on location (While Using the App) in Settings to use this.',
  );

export const tellCalendarIsOff = () =>
  HAS_APP_SETTINGS
    ? offerSettings(
        'Calendar is off for Ruvo AI',
        'Allow calendar access in Settings so Ruvo AI can see your next event.',
      )
    : notice('Leave-time alerts', "Do this in the Ruvo app: a browser can't see your calendar.");

export const tellNoticesAreOff = () =>
  offerSettings(
    'Notifications are off for Ruvo AI',
    'Allow notifications in Settings so Ruvo AI can tell you when to leave.',
  );
