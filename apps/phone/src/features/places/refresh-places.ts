import { coalesce } from '@ruvo/client/places/coalesce';
import { onForegroundChange } from '#/platform/foreground';
import { checkPlaceReminders } from './check-reminders';
import { planNudges } from './leave-nudges';

/** Looks where the phone is, and what follows from that. Never fails. */
export const refreshPlaces = coalesce(async () => {
  await checkPlaceReminders().catch(() => {});
  await planNudges().catch(() => {});
});

/** Now, and whenever the app comes back to the front. Returns what ends it. */
export function startPlaces(): () => void {
  void refreshPlaces();
  return onForegroundChange((foreground) => foreground && void refreshPlaces());
}
