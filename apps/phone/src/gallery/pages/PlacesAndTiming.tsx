/*
 * Fills the places store with sample reminders and shows the real screen, which takes no props.
 */
import type { PlaceReminder } from '@ruvo/client/places/place-reminders';
import { useEffect } from 'react';
import { loadPlaces, setPlaces } from '#/features/places/places-store';
import { PlacesScreen } from '#/features/places/screen/PlacesScreen';

/**
 * Changes come last and win over the defaults, which describe a single reminder that has neither
 * fired nor been done.
 */
const reminder = (id: string, changes: Partial<PlaceReminder> = {}): PlaceReminder => ({
  id,
  text: 'Buy milk',
  placeName: 'the market',
  lat: 52.5,
  lng: 13.4,
  radiusM: 250,
  repeat: false,
  lastFiredAt: null,
  doneAt: null,
  waitsSince: null,
  ...changes,
});

/**
 * Holds one reminder that is open, one that repeats and one that is done.
 */
const filled = {
  prefs: { placeReminders: true, leaveNudges: true, bufferMin: 10 },
  reminders: [
    reminder('milk'),
    reminder('umbrella', {
      text: 'Ask whether they still have the green umbrella that was left under the third seat from the left',
      placeName: 'Maison de la Culture, Boulevard Saint-Laurent',
      repeat: true,
    }),
    reminder('parcel', { text: 'Pick up the parcel', doneAt: 1 }),
  ],
  nudgeCount: 2,
};

/** What the phone reminds of by where it is, with everything turned on. */
export function PlacesAndTiming() {
  // The samples are set after loading has finished, so that what was loaded can't replace them.
  // "void" keeps the promise from being returned to React, which expects a cleanup function or
  // nothing.
  useEffect(() => void loadPlaces().then(() => setPlaces(filled)), []);
  return <PlacesScreen />;
}
