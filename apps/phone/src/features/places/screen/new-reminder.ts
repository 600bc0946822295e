// The reminder that somebody is writing. It outlives the screen.

import { createStore } from 'zustand/vanilla';
import type { Point } from '#/platform/phone-data';
import { useSelected } from '#/state/useSelected';

interface NewReminder {
  text: string;
  placeName: string;
  spot: Point | null;
  radiusM: number;
  repeat: boolean;
}

const EMPTY: NewReminder = { text: '', placeName: '', spot: null, radiusM: 250, repeat: false };

const store = createStore<NewReminder>(() => EMPTY);

export const getNewReminder = store.getState;
export const changeNewReminder = (change: Partial<NewReminder>) => store.setState(change);
export const useNewReminder = () => useSelected(store, (reminder) => reminder);
export const forgetNewReminder = () => store.setState(EMPTY, true);
