// What people have done with cards. It stands apart from what is drawn: a list takes a card away that is scrolled out of
// sight, and a chat may be open on two screens.

import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { CardPress, CardWork } from './card-work';
import { unsent } from './unsent';

type Entry = [string, unknown];

/** As JSON. Ids are free words, so what goes by them stands in lists. */
interface StoredWork extends Omit<CardWork, 'edits'> {
  edits: Entry[];
}

const toStored = ({ edits, ...work }: CardWork): StoredWork => ({
  ...work,
  edits: [...edits].map(([id, value]) => [id, value instanceof Map ? { picks: [...value] } : value]),
});

function fromStored(stored: unknown): CardWork | undefined {
  if (!stored) return undefined;
  const { edits, ...work } = stored as StoredWork;
  const restored = (value: unknown) => (isPlainRecord(value) ? new Map(value.picks as Entry[]) : value);
  return { ...work, edits: new Map(edits.map(([id, value]) => [id, restored(value)])) };
}

export const workOf = (key: string) => fromStored(unsent.at(key));

export function useWorkOf(key: string) {
  const stored = unsent.use(key);
  return useMemo(() => fromStored(stored), [stored]);
}

export const changeWork = (key: string, change: (work: CardWork | undefined) => CardWork) =>
  void unsent.change(key, (stored) => {
    const work = change(fromStored(stored));
    return work.edits.size > 0 || work.showsErrors ? toStored(work) : undefined;
  });

/** The last press on each card. */
const presses = createStore<ReadonlyMap<string, CardPress>>(() => new Map());

export const pressOf = (key: string) => presses.getState().get(key);
export const usePressOf = (key: string) => useStore(presses, (all) => all.get(key));
export const forgetPresses = () => presses.setState(new Map(), true);

/** What went along with it is on its way, and no longer kept here for the next start of the app. */
export function keepPress(key: string, press: CardPress) {
  presses.setState(new Map(presses.getState()).set(key, press), true);
  void unsent.change(key, () => undefined);
}
