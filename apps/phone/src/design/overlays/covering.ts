// Whether something lies over the screens. What appears on them meanwhile, nobody sees.
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { comeOver } from '#/design/buttons/second-press';
import { useKeepScreens } from '#/design/keep-screens';
import { useBack } from './useBack';

const covering = createStore(() => ({ layers: 0 }));

/** Something lies over the screens, until the returned function is called. */
export function cover(): () => void {
  covering.setState(({ layers }) => ({ layers: layers + 1 }));
  return () => covering.setState(({ layers }) => ({ layers: layers - 1 }));
}

/** Tells each time when something comes over the screens, or goes. */
export const onCoverChange = (listener: () => void) => covering.subscribe(listener);

/** For a layer that covers the screens, until it closes. They stay as they are below it. */
export function useCovering(onClose: () => unknown, isOpen = true) {
  useBack(onClose, isOpen);
  useKeepScreens(true);
  useEffect(cover, []);
  useEffect(() => (isOpen ? comeOver() : undefined), [isOpen]);
}

export const useAreScreensCovered = () => useStore(covering, ({ layers }) => layers > 0);
