import type { PlacePrefs } from '@ruvo/client/places/place-reminders';
import { cancelNudges, planNudges } from './leave-nudges';
import { changePrefs, getPlaces } from './places-store';

/** Turned off, nothing tells any more when to leave. */
export async function savePrefs(changes: Partial<PlacePrefs>): Promise<void> {
  await changePrefs(changes);
  if (getPlaces().prefs.leaveNudges) return;
  await cancelNudges();
  // Some may be under way.
  await planNudges();
}
