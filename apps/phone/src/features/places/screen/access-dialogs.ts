// What people are told when the phone keeps something from the app.

import { choose, notice } from '#/design/overlays/dialog';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';

async function offerSettings(title: string, message: string): Promise<void> {
  if (!HAS_APP_SETTINGS) return notice(title, message);
  const choice = await choose({
    title,
    message,
    choices: [
      { id: 'later', label: 'Not now', style: 'cancel' },
      { id: 'settings', label: 'Open Settings' },
    ],
  });
  if (choice === 'settings') await openAppSettings();
}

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
