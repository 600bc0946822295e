import { choose, notice } from '#/design/overlays/dialog';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';

/** Tells what the phone keeps from the app, and leads to its settings, where there are any. */
export async function offerSettings(title: string, message: string): Promise<void> {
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
