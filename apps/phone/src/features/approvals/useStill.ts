import { every } from '@ruvo/client/clock';
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { View } from 'react-native';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';

const LOOK_EVERY_MS = 100;
/** So many looks later it is still in its place: half a second. */
const STILL = 5;
/** In points. */
const MOVED = 8;

const NOWHERE = { x: Number.NaN, y: Number.NaN, looks: 0 };

/**
 * For buttons that somebody could hit on the way to something else, because they have just come or slid under the
 * finger: `isStill` tells whether the view has stood in its place for half a second, and `ifStill` looks once more.
 */
export function useStill(view: RefObject<View | null>) {
  const isSeen = useScreenFocused();
  const [isStill, setStill] = useState(false);
  const place = useRef(NOWHERE);

  const look = (then: (isStill: boolean) => void) =>
    view.current?.measureInWindow((x, y) => {
      const last = place.current;
      const stayed = Math.abs(x - last.x) < MOVED && Math.abs(y - last.y) < MOVED;
      if (!stayed) place.current = { x, y, looks: 0 };
      const isStillNow = place.current.looks >= STILL;
      setStill(isStillNow);
      then(isStillNow);
    });
  const watch = useEffectEvent(() => look(() => void place.current.looks++));
  useEffect(() => {
    place.current = NOWHERE;
    if (!isSeen) return;
    watch();
    return every(clock, LOOK_EVERY_MS, watch);
  }, [isSeen]);

  const ifStill = (act: () => void) => look((isStillNow) => isStillNow && act());
  return { isStill, ifStill };
}
