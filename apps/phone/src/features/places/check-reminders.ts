import { dueReminders, markFired, markLeft, type PlaceReminder } from '@ruvo/client/places/place-reminders';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { findPhone, mayFindPhone } from './find-phone';
import { reminderCopy } from './place-words';
import { changeReminders, getPlaces, loadPlaces, placesSignal, setPlaces } from './places-store';

/** Reminders whose turn comes after the one that shows, by id. */
let waiting: string[] = [];

/** Shows what the place reminds of where the phone is now. */
export async function checkPlaceReminders(): Promise<void> {
  const signal = placesSignal();
  await loadPlaces();
  const { prefs, reminders } = getPlaces();
  if (!prefs.placeReminders || reminders.length === 0 || !(await mayFindPhone())) return;
  const here = await findPhone();
  // Nobody sees a banner of an app that has been left meanwhile.
  if (!here || signal.aborted || !inForeground()) return;
  if (reminders.some(({ waitsSince }) => waitsSince !== null)) {
    await changeReminders((before) => markLeft(before, here, here.accuracyM));
  }
  const due = dueReminders(getPlaces().reminders, here, here.accuracyM, clock.now());
  const shown = getPlaces().banner?.id;
  waiting = due.map(({ id }) => id).filter((id) => id !== shown);
  if (!shown) showNext();
}

function showNext() {
  const { reminders, prefs } = getPlaces();
  const [next, ...others] = waiting
    .map((id) => reminders.find((reminder) => reminder.id === id))
    .filter((reminder): reminder is PlaceReminder => reminder !== undefined && prefs.placeReminders);
  waiting = others.map(({ id }) => id);
  setPlaces({ banner: next ? { id: next.id, ...reminderCopy(next, others.length) } : null });
}

/** Only what somebody could read has reminded them. */
export function placeBannerShown(id: string) {
  const now = clock.now();
  return changeReminders((before) => markFired(before, [id], now));
}

/** The next one comes in its place, if any waits. */
export const dismissPlaceBanner = showNext;
