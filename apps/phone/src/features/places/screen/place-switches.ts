// Each switch asks for what it needs, one thing after the other, and stays off at the first refusal.

import {
  locationPermission,
  requestCalendar,
  requestLocation,
  requestNotifications,
} from '#/features/places/ask-for-places';
import { checkPlaceReminders } from '#/features/places/check-reminders';
import { planNudges } from '#/features/places/leave-nudges';
import { savePrefs } from '#/features/places/place-prefs';
import { placesSignal } from '#/features/places/places-store';
import { tellCalendarIsOff, tellLocationIsOff, tellNoticesAreOff } from './access-dialogs';

async function mayLocate(): Promise<boolean> {
  if (await requestLocation()) return true;
  if ((await locationPermission()) === 'denied') await tellLocationIsOff();
  return false;
}

export async function switchReminders(on: boolean): Promise<void> {
  const signal = placesSignal();
  if (on && !(await mayLocate())) return;
  if (signal.aborted) return;
  await savePrefs({ placeReminders: on });
  if (on) await checkPlaceReminders().catch(() => {});
}

export async function switchNudges(on: boolean): Promise<void> {
  const signal = placesSignal();
  if (on) {
    if (!(await mayLocate())) return;
    if (!(await requestCalendar())) return tellCalendarIsOff();
    if (!(await requestNotifications())) return tellNoticesAreOff();
  }
  if (signal.aborted) return;
  await savePrefs({ leaveNudges: on });
  if (on) await planNudges().catch(() => {});
}
