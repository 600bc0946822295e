// What becomes of the notifications about events, todos and automations.

import {
  isAutomationKind,
  isHoldableAutomation,
  NOTICE_ACTIONS,
  routeForTimeNotice,
  type TimeNotice,
  timeNotice,
} from '@ruvo/client/time/time-notices';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { Linking } from 'react-native';
import type { NoticeOwner } from '#/features/notices/notice-owners';
import { nudge } from '#/features/notices/quiet/nudges';
import { decide, quietPrefs } from '#/features/notices/quiet/quiet-hours';
import { automations } from '#/features/time/automations';
import { allEvents, events } from '#/features/time/events';
import { completeTodoById } from '#/features/time/todos';
import { clock } from '#/platform/clock';
import type { Notice } from '#/platform/notice';
import { dismissNotice, planNotice, plannedNotices, shownNotices } from '#/platform/notifications';
import { remindedEvent } from './plan-changes';
import { snoozed } from './snoozed';

export const timeNoticeOwner: NoticeOwner = {
  async shows(notice) {
    const read = timeNotice(notice.data);
    return read && showsNow(read, notice);
  },

  async answer({ notice, button }) {
    // What was held until morning leads where it would have led at once.
    const read = timeNotice(recordOf(notice.data).about ?? notice.data);
    if (!read) return null;
    // A null button means no action was chosen: this gives the route to open and leaves dismissing
    // out.
    if (button === null) return { answered: true, open: routeForTimeNotice(read) };
    const act = ACTIONS.get(button);
    if (!act) return null;
    // An action that throws counts as not answered, so the notice isn't dismissed below.
    const answered = await act(notice, read).catch(() => false);
    if (answered) await dismissNotice(notice.id).catch(() => {});
    return { answered, open: null };
  },
};

/**
 * Drops a reminder that the phone gives itself, turns a holdable automation into a nudge when it
 * may not be delivered now, and shows the rest. The first two return early, so only a notice that
 * is shown starts a reload.
 */
async function showsNow(
  { kind, local, eventId, runId, automationId }: TimeNotice,
  { title, body, data }: Notice,
): Promise<boolean> {
  // Local reminders skip the check, as they could find themselves among the planned or shown ones
  // and be suppressed.
  if (kind === 'event_reminder' && !local && (await hasReminder(eventId))) return false;
  const now = clock.now();
  // `get()` is read right after this, so the preferences have to be ready first.
  await quietPrefs.ready;
  if (isHoldableAutomation(kind) && !decide('done', new Date(now), quietPrefs.get()).deliver) {
    // With runId 'r7' the id is 'auto:r7' however often the notice comes; without either id, the
    // time stands in.
    const id = `auto:${runId ?? automationId ?? now}`;
    const words = { title: title || 'Ruvo AI', ...(body && { body }) };
    // `about` keeps the original data, from which `answer` later takes the route.
    await nudge({ id, kind: 'done', ...words, createdAt: now, about: data }, now);
    return false;
  }
  // Not awaited, so the notice doesn't wait for the lists to load.
  if (isAutomationKind(kind)) void automations.reload();
  if (isAutomationKind(kind) || kind === 'event_reminder') void allEvents.reload();
  return true;
}

/** Whether the phone reminds of the event by itself, or has just done so. */
async function hasReminder(eventId: string | null): Promise<boolean> {
  // If either list fails, both count as empty and the notice is shown: rather two reminders than
  // none.
  const lists = await Promise.all([plannedNotices(), shownNotices()]).catch(() => []);
  return lists.flat().some(({ id }) => remindedEvent(id)?.id === eventId);
}

/** Each gives whether it has done its job. */
const ACTIONS = new Map<string, (notice: Notice, read: TimeNotice) => Promise<boolean>>([
  [
    NOTICE_ACTIONS.snooze,
    async (notice, read) => {
      // For an event that isn't held here, the start passed on is undefined.
      const event = read.eventId ? events.find(read.eventId) : undefined;
      await planNotice(snoozed(notice, read, clock.now(), event?.start));
      return true;
    },
  ],
  [
    NOTICE_ACTIONS.join,
    async (_, { joinUrl }) => {
      if (joinUrl) await Linking.openURL(joinUrl);
      return joinUrl !== null;
    },
  ],
  [NOTICE_ACTIONS.done, async (_, { todoId }) => todoId !== null && completeTodoById(todoId)],
]);
