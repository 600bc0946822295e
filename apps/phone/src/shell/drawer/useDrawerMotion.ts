import { useEffect, useMemo, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { haptics } from '#/design/buttons/haptic';
import { closeDrawer, isDrawerOpen, openDrawer, useDrawerOpen } from '#/design/headers/drawer-open';
import { DURATION, easeIn, SPRING } from '#/design/motion/motion';
import { layoutIsRtl } from '#/platform/locale';

/** A finger that has gone this far, and no further up or down, swipes. */
const CLAIM = 8;
/** Points per second. */
const FLICK = 500;

function openByHand() {
  haptics.tap();
  openDrawer();
}

/**
 * Moves the drawer: after its open flag, and with the finger. `out` tells how far it has come, from 0 to 1; `shown` is
 * true while any of it is on screen.
 */
export function useDrawerMotion(width: number) {
  const open = useDrawerOpen();
  const [shown, setShown] = useState(false);
  const out = useSharedValue(0);
  if (open && !shown) setShown(true);

  const { settle, opening, closing } = useMemo(() => {
    const outward = layoutIsRtl() ? -1 : 1;
    const leave = () => setShown(false);
    const enter = () => setShown(true);

    const settle = (open: boolean) => {
      'worklet';
      out.value = open
        ? withSpring(1, SPRING.sheet)
        : withTiming(0, { duration: DURATION.base, easing: easeIn }, (finished) => {
            if (finished) scheduleOnRN(leave);
          });
    };

    /** Meanwhile it may have been opened or closed in another way. */
    const letGo = () => settle(isDrawerOpen());

    const swipe = (isOpen: boolean, finish: () => void) => {
      const rest = isOpen ? 1 : 0;
      const way = isOpen ? -outward : outward;
      return Gesture.Pan()
        .activeOffsetX(way * CLAIM)
        .failOffsetY([-CLAIM, CLAIM])
        .onStart(() => {
          scheduleOnRN(enter);
        })
        .onUpdate(({ translationX }) => {
          out.value = Math.min(1, Math.max(0, rest + (outward * translationX) / width));
        })
        .onEnd(({ translationX, velocityX }) => {
          if (way * translationX > width / 3 || way * velocityX > FLICK) scheduleOnRN(finish);
          scheduleOnRN(letGo);
        })
        .onFinalize((_event, ended) => {
          if (!ended && out.value !== rest) scheduleOnRN(letGo);
        });
    };

    return { settle, opening: swipe(false, openByHand), closing: swipe(true, closeDrawer) };
  }, [out, width]);

  useEffect(() => settle(open), [open, settle]);

  return { open, shown, out, opening, closing };
}
