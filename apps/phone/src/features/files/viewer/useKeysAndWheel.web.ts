import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import type { ZoomControls } from './zoom-controls';

const STEP = 1.5;
const MOVE = 80;

const KEYS: ReadonlyMap<string, (controls: ZoomControls) => void> = new Map([
  ['+', ({ zoomBy }: ZoomControls) => zoomBy(STEP)],
  ['=', ({ zoomBy }) => zoomBy(STEP)],
  ['-', ({ zoomBy }) => zoomBy(1 / STEP)],
  ['0', ({ reset }) => reset()],
  // They move the view, and so the picture the other way.
  ['ArrowLeft', ({ moveBy }) => moveBy({ x: MOVE, y: 0 })],
  ['ArrowRight', ({ moveBy }) => moveBy({ x: -MOVE, y: 0 })],
  ['ArrowUp', ({ moveBy }) => moveBy({ x: 0, y: MOVE })],
  ['ArrowDown', ({ moveBy }) => moveBy({ x: 0, y: -MOVE })],
]);

/** Browsers report a pinch on a touchpad as a turn of the wheel. */
const WHEEL = 0.01;

/** The keyboard, the wheel and the touchpad zoom too, unless something else lies over the viewer. */
export function useKeysAndWheel(viewer: RefObject<View | null>, controls: ZoomControls) {
  useEffect(() => {
    const isMeant = ({ target }: Event) =>
      target === document.body || (viewer.current as unknown as Node).contains(target as Node);
    const press = (event: KeyboardEvent) => {
      const act = KEYS.get(event.key);
      if (!act || !isMeant(event) || event.ctrlKey || event.metaKey || event.altKey) return;
      event.preventDefault();
      act(controls);
    };
    const turn = (event: WheelEvent) => {
      if (!isMeant(event)) return;
      event.preventDefault();
      controls.zoomBy(Math.exp(-WHEEL * event.deltaY), { x: event.clientX, y: event.clientY });
    };
    addEventListener('keydown', press);
    addEventListener('wheel', turn, { passive: false });
    return () => {
      removeEventListener('keydown', press);
      removeEventListener('wheel', turn);
    };
  }, [viewer, controls]);
}
