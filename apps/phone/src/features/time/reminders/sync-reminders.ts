import type { PlannedReminder } from '@ruvo/client/time/event-reminders';
import { categoryFor, timeNotice } from '@ruvo/client/time/time-notices';
import { ANDROID_CHANNELS } from '#/features/notices/notice-kinds';
import { getTime } from '#/features/time/time-store';
import { clock } from '#/platform/clock';
import { cancelNotice, planNotice, plannedNotices } from '#/platform/notifications';
import { notifyAccess } from '#/platform/notify-access';
import { newestWins } from '#/state/account/newest-wins';
import { planChanges } from './plan-changes';
import { buttonsReady } from './time-buttons';

/** Plans the phone's own reminders anew where the calendar has changed. Asks nobody for the permission, and never fails. */
export const syncReminders = newestWins(async (account) => {
  if ((await notifyAccess()) !== 'on') return;
  const scheduled = await plannedNotices().catch(() => null);
  await buttonsReady();
  if (!scheduled || account.aborted) return;
  const { cancel, add } = planChanges(getTime(), scheduled, clock.now());
  await Promise.all(cancel.map((id) => cancelNotice(id).catch(() => {})));
  for (const reminder of add) {
    if (account.aborted) return;
    await plan(reminder).catch(() => {});
  }
});

function plan({ id, at, title, body, data }: PlannedReminder): Promise<void> {
  const notice = timeNotice(data);
  const buttons = (notice && categoryFor(notice)) ?? undefined;
  return planNotice({ id, at, title, body, data, buttons, channel: ANDROID_CHANNELS.reminders });
}
