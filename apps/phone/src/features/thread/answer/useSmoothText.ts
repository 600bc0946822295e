import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { Reveal } from './reveal';

/** How much of a text has been revealed. */
export type Revealed = StoreApi<string>;

const seen = (revealed: string, text: string) =>
  REDUCED_MOTION || !text.startsWith(revealed) ? text : revealed;

/** Reveals a growing text. Only what reads it is drawn with every frame. `live`: it still grows. */
export function useRevealed(text: string, live: boolean): Revealed {
  const [revealed] = useState(() => createStore(() => text));
  const [reveal] = useState(() => new Reveal(text, (more) => revealed.setState(more, true)));
  useEffect(() => {
    if (!REDUCED_MOTION) reveal.follow(text, live);
  }, [reveal, text, live]);
  useEffect(() => () => reveal.stop(), [reveal]);
  return revealed;
}

/** As much of the text as should be seen by now. */
export const useSmoothText = (revealed: Revealed, text: string): string => seen(useStore(revealed), text);

/** Whether all of it is seen, and no more will come. */
export const useIsWhole = (revealed: Revealed, text: string, live: boolean): boolean =>
  useStore(revealed, (soFar) => !live && seen(soFar, text) === text);
