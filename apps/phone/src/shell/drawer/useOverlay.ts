import { useEffect } from 'react';
import { BackHandler } from 'react-native';
import type { Overlay } from './overlay';

/** While something lies over the screens, the phone's back button closes it and goes no further. */
export function useOverlay({ open, close }: Overlay) {
  useEffect(() => {
    if (!open) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      close();
      return true;
    });
    return () => subscription.remove();
  }, [open, close]);
}
