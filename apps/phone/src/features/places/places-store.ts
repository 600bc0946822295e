// The places of this phone's owner, and what they remind of. They work signed out as well, never leave the phone, and end with
// the account that was signed in.

import {
  DEFAULT_PREFS,
  type PlacePrefs,
  type PlaceReminder,
  sanitizePrefs,
  sanitizeReminders,
} from '@ruvo/client/places/place-reminders';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';

interface PlacesState {
  prefs: PlacePrefs;
  reminders: PlaceReminder[];
  /** The reminder that shows over the screens. */
  banner: { id: string; title: string; body: string } | null;
  /** How many times the phone will tell when to leave. */
  nudgeCount: number;
}

const EMPTY: PlacesState = {
  prefs: DEFAULT_PREFS,
  reminders: [],
  banner: null,
  nudgeCount: 0,
};

const store = createStore<PlacesState>(() => EMPTY);

export const getPlaces = store.getState;
export const setPlaces = (changes: Partial<PlacesState>) => store.setState(changes);
export const usePlaces = <T>(select: (state: PlacesState) => T): T => useSelected(store, select);

let owner = new AbortController();

/** Like `accountSignal`, but also for who never signs in: test it after every wait. */
export const placesSignal = (): AbortSignal => owner.signal;

const storedPrefs = trustDocuments.document('morvane.places.prefs.v1', { parse: sanitizePrefs });
const storedReminders = trustDocuments.document('morvane.places.reminders.v1', { parse: sanitizeReminders });
storedPrefs.view.subscribe((prefs) => setPlaces({ prefs }));
storedReminders.view.subscribe((reminders) => setPlaces({ reminders }));

/** Settles once what is stored has been read. */
export const loadPlaces = () => Promise.all([storedPrefs.ready(), storedReminders.ready()]);

export const changePrefs = (changes: Partial<PlacePrefs>) =>
  storedPrefs.change((before) => sanitizePrefs({ ...before, ...changes }));

export const changeReminders = (change: (before: PlaceReminder[]) => PlaceReminder[]) =>
  storedReminders.change(change);

type NewReminder = Omit<PlaceReminder, 'id' | 'lastFiredAt' | 'doneAt' | 'waitsSince'>;

const begun = () => ({ lastFiredAt: null, doneAt: null, waitsSince: clock.now() });

export function addReminder(reminder: NewReminder) {
  const added = { ...reminder, id: newReminderId(), ...begun() };
  return changeReminders((before) => [...before, added]);
}

const newReminderId = () =>
  `pr_${clock.now().toString(36)}${Math.random().toString(36).slice(2, 6).padEnd(4, '0')}`;

export const removeReminder = (id: string) =>
  changeReminders((before) => before.filter((reminder) => reminder.id !== id));

/** Lets it remind again. */
export function reopenReminder(id: string) {
  const anew = begun();
  return changeReminders((before) =>
    before.map((reminder) => (reminder.id === id ? { ...reminder, ...anew } : reminder)),
  );
}

/** The account has ended. What is stored goes first, so that nobody reads it again before the storage is emptied. */
export async function resetPlaces(): Promise<void> {
  owner.abort();
  owner = new AbortController();
  const emptied = [storedPrefs.change(() => DEFAULT_PREFS), storedReminders.change(() => [])];
  store.setState(EMPTY, true);
  await Promise.all(emptied);
}
