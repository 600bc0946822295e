import { useEffect, useEffectEvent } from 'react';
import { holdPage } from '#/platform/hold-page';

/** For what lies over the screens: a browser's back button closes it, and leaves the screen below alone. */
export function useBack(onBack: () => unknown, isOpen = true) {
  const close = useEffectEvent(onBack);
  useEffect(() => {
    if (isOpen) return holdPage(() => void close(), { isOver: true });
  }, [isOpen]);
}
