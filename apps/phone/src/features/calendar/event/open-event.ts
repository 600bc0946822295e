// The event that is looked at or written. What somebody writes into its form outlives the sheet's screen and the app.

import { addMinutes } from '@ruvo/client/time/days';
import type { Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import { createStore } from 'zustand/vanilla';
import { eventFrom } from '#/features/calendar/new-event';
import { getStatus } from '#/features/time/calendar-status';
import { applyEventPatch } from '#/features/time/drafts';
import { eventById, events } from '#/features/time/events';
import { clock } from '#/platform/clock';
import { heldMarks, hold } from '#/platform/marks';
import { accountSignal } from '#/state/account/account-signal';
import { NOT_SAVED } from '#/state/records/deliver-change';
import { forget, type KeptChange, newKey } from '#/state/records/kept-changes';
import { isSame } from '#/state/records/same';
import { forgetWritten, writeAt, writtenAt } from '#/state/records/useWritten';
import { useSelected } from '#/state/useSelected';
import { draftOf, type EventDraft, type EventTarget } from './event-draft';

interface OpenEvent {
  target: EventTarget | null;
  /** Where what is written into its form is kept. Another tab may show the same event, or make one at the same time. */
  key: string;
  /** The form shows, and not the details. */
  isEditing: boolean;
  /** Why it wasn't saved when that was last tried. */
  why: string | null;
}

/** Begins the keys of what is written into forms. */
export const FORMS = 'event ';

const CLOSED: OpenEvent = { target: null, key: FORMS, isEditing: false, why: null };

const store = createStore<OpenEvent>(() => CLOSED);

export const getOpenEvent = store.getState;
export const useOpenEvent = <T>(select: (open: OpenEvent) => T): T => useSelected(store, select);

/** No other tab opens the same form meanwhile. */
let letGo = () => {};

/** A new event is known by its time alone: whatever else came with it is to be kept. */
export function savedDraft(
  target: EventTarget,
  calendars: readonly Calendar[] = getStatus().calendars,
): EventDraft {
  const { kind } = target;
  return draftOf(kind === 'new' ? { kind, start: target.start, end: target.end } : target, calendars);
}

function show(target: EventTarget, isEditing: boolean, why: string | null = null, key = FORMS + newKey()) {
  letGo();
  letGo = hold(key);
  store.setState({ target, key, isEditing, why });
}

/** Shows the form with what somebody made of it earlier. `from` is what they saw then. */
function showWritten(
  target: EventTarget,
  draft: EventDraft,
  why: string | null = null,
  from = savedDraft(target),
) {
  show(target, true, why);
  if (!isSame(draft, from)) writeAt(getOpenEvent().key, draft, from);
}

export function openEvent(target: EventTarget) {
  closeEvent();
  if (target.kind === 'event') show(target, false);
  else showWritten(target, draftOf(target, getStatus().calendars));
}

export function closeEvent() {
  const { target, key } = getOpenEvent();
  letGo();
  if (target) forgetWritten(key);
  store.setState(CLOSED, true);
}

/** A form that was left with changes in it shows them again. */
export const editEvent = () => store.setState({ isEditing: true });
export const leaveForm = () => store.setState({ isEditing: false });

/** The event as far as it is known, or what stands in its place. Null when it is gone; undefined while nobody can tell. */
async function lookUp(id: string, from?: CalendarEvent | null): Promise<CalendarEvent | null | undefined> {
  try {
    return (await eventById(id, from)) ?? null;
  } catch {
    return events.find(id);
  }
}

/** Once more, and not as a row of events. */
const inputLike = ({ recurrence, tz, ...event }: CalendarEvent): Partial<EventInput> => event;

/** Opens the form again with what couldn't be saved. What was to change an event that is gone makes a new one. */
export async function reopen({ key, name, id, wish, from, why }: KeptChange): Promise<void> {
  const account = accountSignal();
  const isNew = name === 'create';
  const event = isNew ? null : await lookUp(id, from as CalendarEvent | null);
  if (event === undefined || account.aborted || getOpenEvent().target) return;
  if (event) {
    const before = { ...event, ...from, id: event.id };
    const [seen, changed] = [before, applyEventPatch(before, wish)].map((event) =>
      savedDraft({ kind: 'event', event }),
    ) as [EventDraft, EventDraft];
    // Unless it did arrive.
    if (!isSame(applyEventPatch(event, wish), event)) {
      showWritten({ kind: 'event', event }, changed, why, seen);
    }
  } else {
    const draft = { ...(!isNew && from && inputLike(from as CalendarEvent)), ...wish };
    const target = eventFrom('', draft, { day: clock.now(), defaultMin: 30 });
    showWritten(target, draftOf(target, getStatus().calendars), why);
  }
  void forget(key);
}

/** Opens a form in which somebody was writing when the app ended. */
export async function reopenForm(keys: readonly string[]): Promise<void> {
  const account = accountSignal();
  const held = await heldMarks();
  const key = keys.find((key) => !held.has(key)) ?? '';
  const draft = writtenAt<EventDraft>(key);
  const event = draft?.id ? await lookUp(draft.id) : null;
  if (!draft || event === undefined || account.aborted || getOpenEvent().target) return;
  if (event) return show({ kind: 'event', event }, true, NOT_SAVED, key);
  const { start, durMin } = draft;
  showWritten({ kind: 'new', start, end: addMinutes(start, durMin) }, { ...draft, id: null }, NOT_SAVED);
  forgetWritten(key);
}

/** The account has ended. What was being written waits for its writer. */
export function resetOpenEvent() {
  letGo();
  store.setState(CLOSED, true);
}
