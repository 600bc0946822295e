import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { clock } from '#/platform/clock';
import { recordLoad } from '#/state/record-load';
import { whenAwake } from './when-awake';

/** Loads the screen's record with the first `fetch`. Give the screen another key to load another record. */
export function useKnowsLoad<T>(fetch: () => Promise<T>) {
  const [{ state, setData, reload }] = useState(() => recordLoad(() => whenAwake(fetch), clock));
  useEffect(() => void reload(), [reload]);
  return { ...useStore(state), setData, reload };
}
