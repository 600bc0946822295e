// What the sheet's buttons do to its event.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { isRecurring } from '@ruvo/client/time/event-series';
import { fmtDatedDay, fmtTimeRange } from '@ruvo/client/time/time-formats';
import type { CalendarEvent, RecurScope } from '@ruvo/protocol/time/calendar';
import { confirm } from '#/design/overlays/dialog';
import { seeEvent } from '#/features/calendar/see-event';
import { createEvent, deleteEvent, eventNow, updateEvent } from '#/features/time/events';
import { tellFailure } from '#/features/time/tell-failure';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { type EventDraft, inputOf, isEmptyPatch, patchOf } from './event-draft';
import { closeEvent, getOpenEvent, savedDraft } from './open-event';

/** Null when nobody says. */
export type AskScope = (change: 'edit' | 'delete') => Promise<RecurScope | null>;

/** The calendar shows at once what was written. If the server refuses it, the form comes back. */
export async function saveForm(draft: EventDraft, ask: AskScope): Promise<void> {
  // Kept from before any question is asked, to be compared by identity afterwards.
  const { target } = getOpenEvent();
  if (!target || !draft.title.trim()) return;
  if (target.kind === 'new') {
    // Not awaited: the form closes at once, and a refusal is told later.
    createEvent(inputOf(draft)).catch(tellFailure);
    closeEvent();
    return seeEvent(draft);
  }
  // The event may have begun to repeat since it was opened, and then the scope has to be asked.
  const event = eventNow(target.event);
  const scope = isRecurring(event) ? await ask('edit') : 'this';
  // Without an answer, or with another event open by now, nothing is written and whatever is open
  // stays open.
  if (!scope || getOpenEvent().target !== target) return;
  const patch = patchOf(draft, savedDraft({ kind: 'event', event }));
  // An unchanged form gives an empty patch: nothing is sent, but the form still closes.
  if (!isEmptyPatch(patch)) updateEvent(event, patch, scope).catch(tellFailure);
  closeEvent();
  // The patch carries a start whenever the day, time or length changed. A new title alone doesn't
  // move the calendar.
  if (patch.start || patch.calendarId) seeEvent(draft);
}

export async function removeEvent(event: CalendarEvent, ask: AskScope): Promise<void> {
  const { target } = getOpenEvent();
  // A repeating event gets the question about its scope in place of the confirmation. A refused
  // confirmation makes this false, which ends it below.
  const scope = isRecurring(event) ? await ask('delete') : (await isSure(event)) && 'this';
  if (!scope || getOpenEvent().target !== target) return;
  closeEvent();
  deleteEvent(event, scope).catch(tellFailure);
}

const isSure = ({ attendees }: CalendarEvent) =>
  confirm({
    title: 'Delete event?',
    message: attendees.length > 0 ? 'Guests will be told it was cancelled.' : undefined,
    action: 'Delete',
    destructive: true,
  });

/** The beginning of a question to the assistant. */
export function questionAbout(event: CalendarEvent): string {
  const { start, end } = eventSpan(event);
  return trf('About my event "{title}" on {day} {time}:', {
    title: event.title,
    day: fmtDatedDay(start, clock.now()),
    time: fmtTimeRange(start, end),
  });
}
