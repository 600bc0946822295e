import { validCoords } from '@ruvo/client/places/place-reminders';
import { askForCalendar } from '#/platform/calendar';
import { askForLocation, locationAccess, placeNameAt } from '#/platform/location';
import { askToNotify } from '#/platform/notify-access';
import type { Point } from '#/platform/phone-data';
import { askPhone, mayFindPhone, positionNow } from './find-phone';

export const locationPermission = locationAccess;
export const requestLocation = askForLocation;
export const requestCalendar = askForCalendar;
export const requestNotifications = async (): Promise<boolean> => (await askToNotify()) === 'on';

/** Where the phone is, and what people call that place. Null without permission; fails when the phone doesn't find itself. */
export async function currentPlace(): Promise<(Point & { name: string | null }) | null> {
  if (!(await mayFindPhone())) return null;
  const { lat, lng } = await positionNow();
  if (!validCoords({ lat, lng })) return null;
  return { lat, lng, name: await askPhone(() => placeNameAt({ lat, lng })).catch(() => null) };
}
