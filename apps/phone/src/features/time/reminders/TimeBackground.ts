/*
 * Runs the syncing of reminders while somebody is signed in: the component renders nothing, and
 * its effect starts the work and gives React the function that ends it. Changes to events or
 * calendar status, a return to the foreground and muting all restart one shared timer, so a burst
 * ends in a single sync. Nudges skip that timer and are planned as notices at once.
 */
import { useEffect } from 'react';
import { ANDROID_CHANNELS } from '#/features/notices/notice-kinds';
import { setNudgeSink } from '#/features/notices/quiet/nudges';
import { calendarStatus } from '#/features/time/calendar-status';
import { events } from '#/features/time/events';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { onForegroundChange } from '#/platform/foreground';
import type { NoticeChannel } from '#/platform/notice';
import { cancelNotice, planNotice, plannedNotices, setNoticeChannel } from '#/platform/notifications';
import { useStore } from '#/state/account/account-store';
import { isMutedHere, onMutedHere } from '#/state/account/muted-here';
import { syncReminders } from './sync-reminders';
import { buttonsReady } from './time-buttons';

/** Changes come in bursts. */
const CHANGED_MS = 1500;

/** Keeps the phone's reminders those of the calendar, for as long as somebody is signed in. */
export function TimeBackground() {
  const signedIn = useStore((state) => state.signedIn);
  useEffect(() => (signedIn ? keepReminders() : undefined), [signedIn]);
  return null;
}

/** Until the returned function is called. */
export function keepReminders(): () => void {
  let cancel = () => {};
  let isOver = false;
  const syncIn = (ms: number) => {
    // Only the last timer survives: changes at 0 and 1000 ms lead to one sync at 2500 ms.
    cancel();
    if (!isOver) cancel = clock.after(ms, () => void syncReminders());
  };
  syncIn(0);
  void buttonsReady();
  void setNoticeChannel(channel()).catch(() => {});
  const ends = [
    ...[events, calendarStatus].map(({ subscribe }) => subscribe(() => syncIn(CHANGED_MS))),
    // Only the next two days are planned, and they are others by then.
    onForegroundChange((isInFront) => isInFront && syncIn(CHANGED_MS)),
    onMutedHere((isMuted) => {
      // `planChanges` cancels only ids with the reminder prefix, so snoozed notices and nudges
      // have to be cleared here.
      if (isMuted) void cancelAll().catch(() => {});
      syncIn(CHANGED_MS);
    }),
    setNudgeSink(({ id, kind, title, body, about }) => {
      if (isMutedHere()) return;
      const data = { kind: 'nudge', nudgeKind: kind, about };
      void planNotice({ id: `nudge:${id}`, title, body, data }).catch(() => {});
    }),
  ];
  return () => {
    // Set first, so that a late call of `syncIn` can't start a timer that nobody would cancel.
    isOver = true;
    cancel();
    for (const end of ends) end();
  };
}

/** Also what was put off. */
async function cancelAll() {
  await Promise.all((await plannedNotices()).map(({ id }) => cancelNotice(id)));
}

const channel = (): NoticeChannel => ({
  id: ANDROID_CHANNELS.reminders,
  name: tr('Reminders'),
  description: tr('Event reminders and todos that are due'),
  urgent: true,
});
