import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useStore as useAccount } from '#/state/account/account-store';
import { recordLoad } from '#/state/record-load';

interface Options {
  /** False keeps what is shown, whatever changes and whenever the screen comes back to the front. */
  follows?: boolean;
  /** Whenever it is another, there is something new to load. */
  news?: unknown;
  /** Says what failed where nobody knows why. */
  failed?: string;
}

/**
 * Loads what the screen shows with the first `load`: again when the screen comes back to the front, when events may have been
 * missed, and by itself after a failure. Give the screen another key to load another record.
 */
export function useRecord<Data>(load: () => Promise<Data>, { follows = true, news, failed }: Options = {}) {
  const [{ state, setData, edit, reload, end }] = useState(() => recordLoad(load, failed));
  const isInFront = useScreenFocused();
  const gaps = useAccount((account) => account.resync);
  const isLoaded = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: news may arrive after the screen is left
  useEffect(() => {
    if (isLoaded.current && !(isInFront && follows)) return;
    isLoaded.current = true;
    void reload(true);
  }, [isInFront, follows, reload, gaps, news]);
  useEffect(() => end, [end]);
  const { data, error, slow } = useStore(state);
  return { data, error, slow, setData, edit, reload: () => reload(data !== null) };
}
