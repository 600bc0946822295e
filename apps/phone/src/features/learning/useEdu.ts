import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { recordLoad } from '#/state/record-load';
import { changes } from './edu';

interface Options {
  /** False keeps what is shown, whatever changes and whenever the screen comes back to the front. */
  refocus?: boolean;
}

/** Loads what the screen shows with the first `load`. Give the screen another key to load another record. */
export function useEdu<Data>(load: () => Promise<Data>, { refocus = true }: Options = {}) {
  const [{ state, setData, reload }] = useState(() => recordLoad(load, clock));
  const inFront = useScreenFocused();
  const changed = useStore(changes);
  const isLoaded = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change may arrive after the screen where it was made is left
  useEffect(() => {
    if (isLoaded.current && !(inFront && refocus)) return;
    isLoaded.current = true;
    void reload(true);
  }, [inFront, refocus, reload, changed]);
  const { data, error } = useStore(state);
  return { data, error, setData, reload: () => reload(data !== null) };
}
