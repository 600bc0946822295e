import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { recordLoad } from '#/state/record-load';

interface Options {
  /** False keeps what is shown when the screen comes back to the front. */
  refocus?: boolean;
}

/** Loads what the screen shows with the first `load`. Give the screen another key to load another record. */
export function useEdu<Data>(load: () => Promise<Data>, { refocus = true }: Options = {}) {
  const [{ state, setData, reload }] = useState(() => recordLoad(load, clock));
  const inFront = useScreenFocused();
  const isLoaded = useRef(false);
  useEffect(() => {
    if (isLoaded.current && !(inFront && refocus)) return;
    isLoaded.current = true;
    void reload(true);
  }, [inFront, refocus, reload]);
  const { data, error, loading } = useStore(state);
  return { data, error, loading, setData, reload: () => reload(data !== null) };
}
