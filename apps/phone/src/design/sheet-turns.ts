// An iPhone shows no modal beside one that is still on its way out, and never tries again. There a sheet that follows
// another, as after a menu, waits until that one has left.
import { useEffect } from 'react';
import { Platform } from 'react-native';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

const leaving = createStore(() => ({ sheets: 0 }));

export const useMayEnter = () => useStore(leaving, ({ sheets }) => Platform.OS !== 'ios' || sheets === 0);

export function useLeaving(leaves: boolean) {
  useEffect(() => {
    if (!leaves) return;
    leaving.setState(({ sheets }) => ({ sheets: sheets + 1 }));
    return () => leaving.setState(({ sheets }) => ({ sheets: sheets - 1 }));
  }, [leaves]);
}
