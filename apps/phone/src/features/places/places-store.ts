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
import { cacheStore } from '#/state/storage/local-stores';
import { useSelected } from '#/state/useSelected';

interface PlacesState {
  prefs: PlacePrefs;
  reminders: PlaceReminder[];
  /** What is stored has been read. */
  loaded: boolean;
  /** The reminder that shows over the screens. */
  banner: { id: string; title: string; body: string } | null;
  /** How many times the phone will tell when to leave. */
  nudgeCount: number;
}

const PREFS_KEY = 'morvane.places.prefs.v1';
const REMINDERS_KEY = 'morvane.places.reminders.v1';

const EMPTY: PlacesState = {
  prefs: DEFAULT_PREFS,
  reminders: [],
  loaded: false,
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

let loading: Promise<void> | null = null;

/** Reads once what is stored. */
export const loadPlaces = (): Promise<void> => (loading ??= load());

async function load() {
  const signal = placesSignal();
  const [prefs, reminders] = await Promise.all([cacheStore.get(PREFS_KEY), cacheStore.get(REMINDERS_KEY)]);
  if (signal.aborted) return;
  setPlaces({ prefs: sanitizePrefs(prefs), reminders: sanitizeReminders(reminders), loaded: true });
}

/** What is stored must be known before anything of it changes. */
async function afterLoading(change: () => void) {
  const signal = placesSignal();
  await loadPlaces();
  if (!signal.aborted) change();
}

export const changePrefs = (changes: Partial<PlacePrefs>): Promise<void> =>
  afterLoading(() => {
    const prefs = sanitizePrefs({ ...getPlaces().prefs, ...changes });
    setPlaces({ prefs });
    void cacheStore.set(PREFS_KEY, prefs);
  });

export const changeReminders = (change: (before: PlaceReminder[]) => PlaceReminder[]): Promise<void> =>
  afterLoading(() => {
    const reminders = change(getPlaces().reminders);
    setPlaces({ reminders });
    void cacheStore.set(REMINDERS_KEY, reminders);
  });

type NewReminder = Omit<PlaceReminder, 'id' | 'lastFiredAt' | 'doneAt' | 'waitsSince'>;

const begun = () => ({ lastFiredAt: null, doneAt: null, waitsSince: clock.now() });

export const addReminder = (reminder: NewReminder): Promise<void> =>
  changeReminders((before) => [...before, { ...reminder, id: newReminderId(), ...begun() }]);

const newReminderId = () =>
  `pr_${clock.now().toString(36)}${Math.random().toString(36).slice(2, 6).padEnd(4, '0')}`;

export const removeReminder = (id: string): Promise<void> =>
  changeReminders((before) => before.filter((reminder) => reminder.id !== id));

/** Lets it remind again. */
export const reopenReminder = (id: string): Promise<void> =>
  changeReminders((before) =>
    before.map((reminder) => (reminder.id === id ? { ...reminder, ...begun() } : reminder)),
  );

/** The account has ended. What is stored goes first, so that nobody reads it again before the storage is emptied. */
export async function resetPlaces(): Promise<void> {
  owner.abort();
  owner = new AbortController();
  loading = null;
  store.setState(EMPTY, true);
  await Promise.all([PREFS_KEY, REMINDERS_KEY].map(cacheStore.remove));
}
