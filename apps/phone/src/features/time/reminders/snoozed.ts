import { SNOOZE_MIN } from '@ruvo/client/time/event-reminders';
import { categoryFor, type TimeNotice } from '@ruvo/client/time/time-notices';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { ANDROID_CHANNELS } from '#/features/notices/notice-kinds';
import { tr } from '#/i18n/lookup';
import type { Notice, NoticePlan } from '#/platform/notice';
import { withLead } from './reminder-words';

const MIN_MS = 60_000;

/** The same notification once more, a little later. `start` is when its event begins, if that is known. */
export function snoozed(notice: Notice, read: TimeNotice, now: number, start?: string): NoticePlan {
  const at = now + SNOOZE_MIN * MIN_MS;
  // By then another number may stand on the app's icon.
  const { badge: _, ...data } = recordOf(notice.data);
  const lead = start ? Math.round((Date.parse(start) - at) / MIN_MS) : null;
  return {
    id: `snooze:${notice.id}:${now}`,
    title: notice.title || tr('Reminder'),
    body: read.local ? withLead(notice.body, lead) : notice.body,
    data,
    at,
    buttons: categoryFor(read) ?? undefined,
    channel: ANDROID_CHANNELS.reminders,
  };
}
