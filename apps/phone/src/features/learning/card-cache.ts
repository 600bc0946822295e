// Study items that cards in chats show. Each is loaded once, however many cards show it.

import { keptMap } from './kept';

interface Load {
  answer: Promise<unknown>;
  /** Once the answer is there. */
  data: unknown;
}

const loads = keptMap<Load>();

const keyOf = (kind: string, id: string) => `${kind}:${id}`;

/**
 * Each kind of card loads the same thing every time. A failed load is forgotten, so that the next card tries
 * again.
 */
export function loadEduCard<Data>(kind: string, id: string, fetch: () => Promise<Data>): Promise<Data> {
  const key = keyOf(kind, id);
  const known = loads.get(key);
  if (known) return known.answer as Promise<Data>;
  const answer = fetch();
  const load: Load = { answer, data: null };
  loads.set(key, load);
  answer.then(
    (data) => {
      load.data = data;
    },
    () => {
      if (loads.get(key) === load) loads.delete(key);
    },
  );
  return answer;
}

/** What is loaded already: a card that is scrolled back into sight keeps its height. */
export const loadedEduCard = <Data>(kind: string, id: string) =>
  (loads.get(keyOf(kind, id))?.data ?? null) as Data | null;

/** The next card loads it anew. Those on screen keep what they show. */
export const invalidateEduCard = (kind: string, id: string) => void loads.delete(keyOf(kind, id));
