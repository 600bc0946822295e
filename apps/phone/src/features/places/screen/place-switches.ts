// Each switch asks for what it needs, one thing after the other, and stays off at the first refusal. What was allowed may be
// taken back, though: then it is on and does nothing.

import {
  locationPermission,
  requestCalendar,
  requestLocation,
  requestNotifications,
} from '#/features/places/ask-for-places';
import { checkPlaceReminders } from '#/features/places/check-reminders';
import { mayFindPhone } from '#/features/places/find-phone';
import { planNudges } from '#/features/places/leave-nudges';
import { savePrefs } from '#/features/places/place-prefs';
import { placesSignal } from '#/features/places/places-store';
import { mayReadCalendar } from '#/platform/calendar';
import { notifyAccess } from '#/platform/notify-access';
import { tellCalendarIsOff, tellLocationIsOff, tellNoticesAreOff } from './access-dialogs';

/** What the phone keeps from the app, in words. */
export const reminderLacks = async (): Promise<string[]> =>
  (await mayFindPhone()) ? [] : ['Location is off for Ruvo AI'];

export async function nudgeLacks(): Promise<string[]> {
  const lacks = await reminderLacks();
  if (!(await mayReadCalendar())) lacks.push('Calendar is off for Ruvo AI');
  if ((await notifyAccess()) !== 'on') lacks.push('Notifications are off for Ruvo AI');
  return lacks;
}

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
