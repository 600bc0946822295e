import { coalesce } from '@ruvo/client/places/coalesce';
import { onForegroundChange } from '#/platform/foreground';
import { onMutedHere } from '#/state/account/muted-here';
import { checkPlaceReminders } from './check-reminders';
import { planNudges } from './leave-nudges';

/** Looks where the phone is, and what follows from that. Never fails. */
export const refreshPlaces = coalesce(async () => {
  await checkPlaceReminders().catch(() => {});
  await planNudges().catch(() => {});
});

/** Now, whenever the app comes back to the front, and when the phone is muted or not any more. Returns what ends it. */
export function startPlaces(): () => void {
  void refreshPlaces();
  const ends = [
    onForegroundChange((foreground) => foreground && void refreshPlaces()),
    onMutedHere(() => void refreshPlaces()),
  ];
  return () => {
    for (const end of ends) end();
  };
}
