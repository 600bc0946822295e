import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import type { Overlay } from './overlay';

const elementOf = (layer: RefObject<View | null>) => layer.current as unknown as HTMLElement | null;

/** While something lies over the screens, it has the keyboard, and Escape closes it. */
export function useOverlay({ layer, shown, open, close }: Overlay) {
  useDragsWithoutPress(layer, shown);
  useEffect(() => {
    const element = elementOf(layer);
    if (!open || !element) return;
    const onKeyDown = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') close();
    };
    const before = document.activeElement;
    element.addEventListener('keydown', onKeyDown);
    element.focus();
    return () => {
      element.removeEventListener('keydown', onKeyDown);
      if (before instanceof HTMLElement) before.focus();
    };
  }, [open, close, layer]);
}

/** A pointer that has moved further did not press. */
const SLIP = 8;

/** A browser ends a drag with a press on whatever it began on. */
function useDragsWithoutPress(layer: RefObject<View | null>, shown: boolean) {
  useEffect(() => {
    const element = elementOf(layer);
    if (!shown || !element) return;
    let begunAt = 0;
    const onPointerDown = ({ clientX }: PointerEvent) => {
      begunAt = clientX;
    };
    const onClick = (event: MouseEvent) => {
      const byPointer = event.detail > 0;
      if (byPointer && Math.abs(event.clientX - begunAt) > SLIP) event.stopPropagation();
    };
    element.addEventListener('pointerdown', onPointerDown, true);
    element.addEventListener('click', onClick, true);
    return () => {
      element.removeEventListener('pointerdown', onPointerDown, true);
      element.removeEventListener('click', onClick, true);
    };
  }, [layer, shown]);
}
