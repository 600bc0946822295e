// What people have done with cards. It stands apart from what is drawn: a list takes a card away that is scrolled out of
// sight, and a chat may be open on two screens.

import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { CardPress, CardWork } from './card-work';
import { unsent } from './unsent';

/** Values as JSON. Ids are free words, so what goes by them stands in lists. */
type Entries = [string, unknown][];

const listed = (values: CardValues): Entries =>
  [...values].map(([id, value]) => [id, value instanceof Map ? { picks: [...value] } : value]);

const restored = (entries: unknown): CardValues =>
  new Map(
    (entries as Entries).map(([id, value]) => [
      id,
      isPlainRecord(value) ? new Map(value.picks as Entries) : value,
    ]),
  );

const withEdits = ({ sent, ...work }: CardWork, change: (edits: CardValues) => unknown) => ({
  ...work,
  edits: change(work.edits),
  ...(sent && { sent: { ...sent, edits: change(sent.edits) } }),
});

const fromStored = (stored: unknown) =>
  stored ? (withEdits(stored as CardWork, restored) as CardWork) : undefined;

export const workOf = (key: string) => fromStored(unsent.at(key));

export function useWorkOf(key: string) {
  const stored = unsent.use(key);
  return useMemo(() => fromStored(stored), [stored]);
}

export const changeWork = (key: string, change: (work: CardWork | undefined) => CardWork) =>
  void unsent.change(key, (stored) => {
    const work = change(fromStored(stored));
    return work.edits.size > 0 || work.showsErrors || work.sent ? withEdits(work, listed) : undefined;
  });

/** The last press on each card. */
const presses = createStore<ReadonlyMap<string, CardPress>>(() => new Map());

export const pressOf = (key: string) => presses.getState().get(key);
export const usePressOf = (key: string) => useStore(presses, (all) => all.get(key));
export const forgetPresses = () => presses.setState(new Map(), true);

/** What went along with it stays in the work: it may still not arrive. */
export function keepPress(key: string, press: CardPress, work: CardWork) {
  presses.setState(new Map(presses.getState()).set(key, press), true);
  changeWork(key, () => work);
}
