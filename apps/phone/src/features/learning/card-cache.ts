// Study items that cards in chats show. Each is loaded once, however many cards show it, and anew after a change.

import { recordLoad } from '#/state/record-load';
import { changes } from './edu';
import { keptMap } from './kept';

type Item<Data> = ReturnType<typeof eduItem<Data>>;

const items = keptMap<Item<unknown>>();

const keyOf = (kind: string, id: string) => `${kind}:${id}`;

function eduItem<Data>(load: () => Promise<Data>) {
  const { state, reload } = recordLoad(load);
  /** How much had changed when it was last asked for. */
  let asOf: number | null = null;
  function refresh() {
    const now = changes.getState();
    if (asOf === now && !state.getState().error) return;
    asOf = now;
    void reload(true);
  }
  return { state, refresh, reload: () => void reload(true) };
}

/** Each kind of card loads the same thing every time. */
export function eduCard<Data>(kind: string, id: string, load: () => Promise<Data>): Item<Data> {
  const key = keyOf(kind, id);
  const item = (items.get(key) as Item<Data> | undefined) ?? eduItem(load);
  items.set(key, item);
  return item;
}

/** The next card loads it anew. Those on screen keep what they show. */
export const invalidateEduCard = (kind: string, id: string) => void items.delete(keyOf(kind, id));
