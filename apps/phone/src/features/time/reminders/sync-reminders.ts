import type { PlannedReminder } from '@ruvo/client/time/event-reminders';
import { categoryFor, timeNotice } from '@ruvo/client/time/time-notices';
import { ANDROID_CHANNELS } from '#/features/notices/notice-kinds';
import { getStatus } from '#/features/time/calendar-status';
import { areLoaded, remindOf } from '#/features/time/event-windows';
import { events } from '#/features/time/events';
import { clock } from '#/platform/clock';
import { cancelNotice, planNotice, plannedNotices } from '#/platform/notifications';
import { notifyAccess } from '#/platform/notify-access';
import { isMutedHere } from '#/state/account/muted-here';
import { newestWins, type RunSignal } from '#/state/account/newest-wins';
import { type Known, planChanges, remindedEvent } from './plan-changes';
import { buttonsReady } from './time-buttons';

/** Plans the phone's own reminders anew where the calendar has changed. Asks nobody for the permission, and never fails. */
export const syncReminders = newestWins(async (account) => {
  if ((await notifyAccess()) !== 'on') return;
  await buttonsReady();
  await planAnew(account);
  const planned = await plannedNotices().catch(() => []);
  const starts = planned.flatMap(({ id }) => remindedEvent(id)?.start ?? []);
  // What begins far ahead may have been moved or deleted elsewhere.
  if (account.aborted || !remindOf(starts)) return;
  await events.reload();
  await planAnew(account);
});

async function planAnew(account: RunSignal) {
  const scheduled = await plannedNotices().catch(() => null);
  if (!scheduled || account.aborted) return;
  const { cancel, add } = planChanges(known(), scheduled, clock.now());
  await Promise.all(cancel.map((id) => cancelNotice(id).catch(() => {})));
  for (const reminder of add) {
    if (account.aborted) return;
    await plan(reminder).catch(() => {});
  }
  // What is gone from its day may have been moved to one that isn't known here.
  for (const { id } of cancel.flatMap((id) => remindedEvent(id) ?? [])) {
    if (!events.find(id)) void events.reloadOne(id).catch(() => {});
  }
}

const known = (): Known => ({
  ...getStatus(),
  isMuted: isMutedHere(),
  events: [...events.get().rows.values()],
  // One that has another id now is known, too.
  knows: (id, start) => events.find(id) !== undefined || areLoaded(start, start),
});

function plan({ id, at, title, body, data }: PlannedReminder): Promise<void> {
  const notice = timeNotice(data);
  const buttons = (notice && categoryFor(notice)) ?? undefined;
  return planNotice({ id, at, title, body, data, buttons, channel: ANDROID_CHANNELS.reminders });
}
