import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { eduCard } from '#/features/learning/card-cache';
import { changes } from '#/features/learning/edu';

/** What a card shows. It follows every change for as long as somebody can see it. */
export function useEduCard<Data>(kind: string, id: string, load: () => Promise<Data>) {
  const [{ state, refresh, reload }] = useState(() => eduCard(kind, id, load));
  const inFront = useScreenFocused();
  const changed = useStore(changes);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it looks for changes
  useEffect(() => {
    if (inFront) refresh();
  }, [inFront, changed, refresh]);
  const { data, error } = useStore(state);
  return { data, error, reload };
}
