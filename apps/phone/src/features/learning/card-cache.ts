// Study items that cards in chats show. Each is loaded once, however many cards show it.

import { keptMap } from './kept';

const loads = keptMap<Promise<unknown>>();

const keyOf = (kind: string, id: string) => `${kind}:${id}`;

/** Each kind of card loads the same thing every time. A failed load is forgotten, so that the next card tries again. */
export function loadEduCard<Data>(kind: string, id: string, load: () => Promise<Data>): Promise<Data> {
  const key = keyOf(kind, id);
  const known = loads.get(key) as Promise<Data> | undefined;
  if (known) return known;
  const loading = load();
  loads.set(key, loading);
  loading.catch(() => {
    if (loads.get(key) === loading) loads.delete(key);
  });
  return loading;
}

/** The next card loads it anew. Those on screen keep what they show. */
export const invalidateEduCard = (kind: string, id: string) => void loads.delete(keyOf(kind, id));
