// An iPhone can't show a modal while another is still closing, and doesn't try again later. So there a sheet that
// follows another one, as after a menu, waits until that one has gone.
import { useEffect } from 'react';
import { Platform } from 'react-native';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

const leaving = createStore(() => ({ sheets: 0 }));

/** Whether a sheet may open now. */
export const useMayEnter = () => useStore(leaving, ({ sheets }) => Platform.OS !== 'ios' || sheets === 0);

/** Makes other sheets wait while this one is closing. */
export function useLeaving(isLeaving: boolean) {
  useEffect(() => {
    if (!isLeaving) return;
    leaving.setState(({ sheets }) => ({ sheets: sheets + 1 }));
    return () => leaving.setState(({ sheets }) => ({ sheets: sheets - 1 }));
  }, [isLeaving]);
}
