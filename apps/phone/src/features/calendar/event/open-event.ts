// The event that is looked at or written. What somebody writes into its form outlives the sheet's screen and the app.

import type { Cancel } from '@ruvo/client/clock';
import { eventSpan } from '@ruvo/client/time/day-layout';
import { addMinutes } from '@ruvo/client/time/days';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import { createStore } from 'zustand/vanilla';
import { applyEventPatch, tmpId } from '#/features/time/drafts';
import { loadEvent } from '#/features/time/time-loads';
import { eventOf } from '#/features/time/time-state';
import { getTime } from '#/features/time/time-store';
import { forgetEdit, keepEdit, refuseEdit, type UnsavedEdit } from '#/features/time/unsaved-edits';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { useSelected } from '#/state/useSelected';
import { draftOf, type EventDraft, type EventTarget, inputOf, isEmptyPatch, patchOf } from './event-draft';

interface EventForm {
  draft: EventDraft;
  /** As it was filled. */
  filled: EventDraft;
  /** Why it wasn't saved when that was last tried. */
  why?: string;
}

interface OpenEvent {
  target: EventTarget | null;
  form: EventForm | null;
  /** The form shows, and not the details. */
  isEditing: boolean;
}

const CLOSED: OpenEvent = { target: null, form: null, isEditing: false };

const store = createStore<OpenEvent>(() => CLOSED);

export const getOpenEvent = store.getState;
export const useOpenEvent = <T>(select: (open: OpenEvent) => T): T => useSelected(store, select);

/** A new event is known by its time alone: whatever else came with it is to be kept. */
function fill(target: EventTarget, shown = target): EventForm {
  const { calendars } = getTime();
  const { start, end } = target.kind === 'new' ? target : eventSpan(target.event);
  const filled = target.kind === 'new' ? { kind: target.kind, start, end } : target;
  return { draft: draftOf(shown, calendars), filled: draftOf(filled, calendars) };
}

export function openEvent(target: EventTarget) {
  closeEvent();
  const isNew = target.kind === 'new';
  store.setState({ target, form: isNew ? fill(target) : null, isEditing: isNew });
}

/** The event that was open last. If it turns out to be gone, a new one is made of it. */
let last: CalendarEvent | null = null;

export function closeEvent() {
  const { target } = getOpenEvent();
  if (target?.kind === 'event') last = target.event;
  forgetKept();
  store.setState(CLOSED, true);
}

/** The event as it is by now. */
export const currentOf = (event: CalendarEvent) => eventOf(getTime(), event.id) ?? event;

/** A form that was left with changes in it shows them again. */
export function editEvent() {
  const { target, form } = getOpenEvent();
  if (target?.kind !== 'event') return;
  store.setState({
    form: form && isChanged(form) ? form : fill({ kind: 'event', event: currentOf(target.event) }),
    isEditing: true,
  });
}

export const leaveForm = () => store.setState({ isEditing: false });

export function changeForm(change: Partial<EventDraft>) {
  const { form } = getOpenEvent();
  if (!form) return;
  store.setState({ form: { ...form, draft: { ...form.draft, ...change } } });
  keepSoon();
}

/** Closing would lose something. */
export const isChanged = ({ draft, filled }: EventForm) => !isEmptyPatch(patchOf(draft, filled));

const KEEP_AFTER_MS = 500;
let cancelKeep: Cancel = () => {};
let kept: UnsavedEdit | null = null;

function keepSoon() {
  cancelKeep();
  cancelKeep = clock.after(KEEP_AFTER_MS, keep);
}

function keep() {
  const { target, form } = getOpenEvent();
  const before = kept;
  kept = target && form && isChanged(form) ? keepEdit(editIn(target, form)) : null;
  if (before) forgetEdit(before);
}

const editIn = (target: EventTarget, { draft, filled }: EventForm): Parameters<typeof keepEdit>[0] =>
  target.kind === 'new'
    ? { kind: 'event', id: tmpId('ev'), isNew: true, typed: inputOf(draft, target) }
    : { kind: 'event', id: target.event.id, isNew: false, typed: patchOf(draft, filled) };

function forgetKept() {
  cancelKeep();
  if (kept) forgetEdit(kept);
  kept = null;
}

/** Opens the form again with what the server has refused, or what was being written when the app ended. */
export async function reopen(edit: UnsavedEdit): Promise<void> {
  const account = accountSignal();
  const target = edit.isNew ? newFrom(edit.typed as EventInput) : await existing(edit);
  if (account.aborted || !target || getOpenEvent().target) return;
  const form = fill(target, withEdit(target, edit.typed));
  // It did arrive.
  if (!isChanged(form)) return forgetEdit(edit);
  store.setState({ target, form: { ...form, why: edit.why ?? undefined }, isEditing: true });
  keep();
  forgetEdit(edit);
}

const withEdit = (target: EventTarget, typed: EventPatch): EventTarget =>
  target.kind === 'new' ? target : { ...target, event: applyEventPatch(target.event, typed) };

/** What was to change an event that is gone makes a new one. Null while nobody can tell. */
async function existing({ id, typed }: UnsavedEdit): Promise<EventTarget | null> {
  const isAnswered = await loadEvent(id);
  const event = eventOf(getTime(), id);
  if (event) return { kind: 'event', event };
  return isAnswered ? newFrom({ ...(last?.id === id && inputLike(last)), ...typed }) : null;
}

/** Once more, and not as a row of events. */
const inputLike = ({ recurrence, tz, ...event }: CalendarEvent): Partial<EventInput> => event;

function newFrom(draft: Partial<EventInput>): EventTarget {
  const start = draft.start ?? new Date(clock.now()).toISOString();
  const end = draft.end ?? new Date(addMinutes(Date.parse(start), 30)).toISOString();
  const span = eventSpan({ allDay: false, ...draft, start, end });
  return { kind: 'new', ...span, draft };
}

/** The account has ended. What was being written waits for its writer. */
export function resetOpenEvent() {
  cancelKeep();
  if (kept) refuseEdit(kept);
  kept = null;
  last = null;
  store.setState(CLOSED, true);
}
