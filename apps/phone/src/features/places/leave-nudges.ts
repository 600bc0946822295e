// Notifications that say when to leave for what is in the phone's calendar.

import { coalesce } from '@ruvo/client/places/coalesce';
import { planLeaveNudges } from '@ruvo/client/places/leave-nudges';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { cancelNotice, planNotice, plannedNotices } from '#/platform/notifications';
import { notifyAccess } from '#/platform/notify-access';
import { isMutedHere } from '#/state/account/muted-here';
import { findPhone, mayFindPhone } from './find-phone';
import { nextEvents } from './next-events';
import { nudgeCopy } from './place-words';
import { getPlaces, loadPlaces, placesSignal, setPlaces } from './places-store';
import { keepTold, toldNudges } from './told-nudges';

/**
 * Kept in each notice's data. `cancelNudges` goes by it, so notices of other kinds stay planned.
 */
const KIND = 'morvane-leave-nudge';
/**
 * Made from the key alone, so the same nudge has the same id in each planning and can be spared
 * when the rest are cancelled.
 */
const idOf = (key: string) => `leave:${key}`;

/** Takes back all but those with these ids. */
export async function cancelNudges(kept: readonly string[] = []): Promise<void> {
  const planned = (await plannedNotices()).filter(({ data }) => recordOf(data).kind === KIND);
  await Promise.all(planned.filter(({ id }) => !kept.includes(id)).map(({ id }) => cancelNotice(id)));
  // When some are kept, `planAnew` sets the count itself once it has planned them.
  if (kept.length === 0) setPlaces({ nudgeCount: 0 });
}

const planAnew = coalesce(async () => {
  const signal = placesSignal();
  await loadPlaces();
  const isOn = getPlaces().prefs.leaveNudges && !isMutedHere();
  const isWanted = isOn && (await notifyAccess()) === 'on' && (await mayFindPhone());
  if (!isWanted) {
    await cancelNudges();
    const told = await toldNudges(clock.now());
    return signal.aborted ? undefined : keepTold(told, []);
  }
  const here = await findPhone();
  // What was planned elsewhere is better than nothing.
  if (!here) return;
  const events = await nextEvents(clock.now());
  // Read again, because looking up addresses can take a while and what is late depends on the
  // present time.
  const now = clock.now();
  const told = await toldNudges(now);
  // The owner may have signed out or switched this off during the waits above, so the pref is read
  // afresh instead of trusting `isOn`.
  if (signal.aborted || !getPlaces().prefs.leaveNudges) return;

  const nudges = planLeaveNudges(events, here, getPlaces().prefs.bufferMin, now).filter(
    ({ key }) => !told.has(key),
  );
  // Outdated ones go before new ones are planned. With no nudges left the list is empty, and all
  // of this kind go.
  await cancelNudges(nudges.map(({ key }) => idOf(key)));
  for (const nudge of nudges) {
    if (signal.aborted) return;
    const id = idOf(nudge.key);
    await planNotice({ id, ...nudgeCopy(nudge), data: { kind: KIND, key: nudge.key }, at: nudge.fireAt });
    // It came too late to be taken back with the others.
    if (signal.aborted) return cancelNotice(id);
  }
  if (signal.aborted) return;
  setPlaces({ nudgeCount: nudges.length });
  // Comes last, so a run cut short by sign-out writes nothing about the events.
  await keepTold(told, nudges);
});

/** Gives how many are planned. */
export async function planNudges(): Promise<number> {
  await planAnew();
  return getPlaces().nudgeCount;
}
