/*
 * Points the calendar's shared state at an event, leaving the hours grid to scroll to its time,
 * and then tells that it was saved.
 */
import { viewRange } from '@ruvo/client/time/calendar-views';
import { dayKey } from '@ruvo/client/time/days';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { getStatus } from '#/features/time/calendar-status';
import { trf } from '#/i18n/lookup';
import { getCalendar, setCalendar } from './calendar-state';
import { type EventDraft, endOf } from './event/event-draft';
import { saySaved } from './event/say-saved';
import { shownDay } from './shown-day';

/** Turns the calendar to an event that was just added or moved, or says why it can't be seen. */
export function seeEvent(event: EventDraft): void {
  const { start, allDay, calendarId } = event;
  const { calendars, settings } = getStatus();
  const { from, to } = viewRange(getCalendar().view, shownDay(), settings.weekStart);
  // Only the start counts, and `to` is already outside: an event that begins exactly there belongs
  // to the next range.
  const isShown = start >= from && start < to;
  // The anchor changes only if the start is out of range, so that a week already on screen doesn't
  // jump. `sought` is set either way, since the hour may still be out of sight.
  setCalendar({
    mode: 'calendar',
    sought: { time: start, allDay },
    ...(!isShown && { anchor: dayKey(start) }),
  });
  // A hidden calendar is only told of, not switched on.
  const hidden = calendars.find(({ id, visible }) => id === calendarId && !visible);
  if (hidden) {
    toast(verbatim(trf('The calendar “{name}” is hidden', { name: hidden.name })), 'eye-off-outline');
  }
  saySaved({ ...event, end: endOf(event) });
}
