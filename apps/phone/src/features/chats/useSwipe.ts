import { useEffect, useMemo, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { haptics } from '#/design/buttons/haptic';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { layoutIsRtl } from '#/platform/locale';

/** How much room the actions behind a row take. */
export const ACTIONS_WIDTH = 176;

/** A finger that has gone this far, and no further up or down, swipes. */
const CLAIM = 10;
const FRICTION = 1.6;
/** Drawn this far, a row goes on by itself. */
const THRESHOLD = 36;
/** The share of a second for which its speed carries a row on. */
const TOSS = 0.05;
const SPRING = { damping: 20, stiffness: 220, mass: 1 };

/**
 * Lets a finger draw a row aside. `out` tells how far it has gone, from 0 to 1, and `shown` whether anything behind it can be
 * seen. `onSwipe` hears where it has been left; `onStart` that it begins to open.
 */
export function useSwipe(isOpen: boolean, onStart: () => void, onSwipe: (open: boolean) => void) {
  const [shown, setShown] = useState(false);
  const out = useSharedValue(isOpen ? 1 : 0);
  const strayed = useSharedValue(false);
  if (isOpen && !shown) setShown(true);

  const { gesture, settle } = useMemo(() => {
    const way = layoutIsRtl() ? 1 : -1;
    const hide = () => setShown(false);
    const begin = () => {
      setShown(true);
      if (isOpen) return;
      haptics.tap();
      onStart();
    };

    const settle = (open: boolean) => {
      'worklet';
      const rest = open ? 1 : 0;
      const left = () => {
        'worklet';
        if (!open) scheduleOnRN(hide);
      };
      if (REDUCED_MOTION) {
        out.value = rest;
        left();
      } else {
        out.value = withSpring(rest, { ...SPRING, overshootClamping: true }, (finished) => {
          if (finished) left();
        });
      }
    };

    const gesture = Gesture.Pan()
      .activeOffsetX(isOpen ? [-CLAIM, CLAIM] : way * CLAIM)
      .failOffsetY([-CLAIM, CLAIM])
      .onBegin(() => {
        strayed.value = false;
      })
      .onStart(() => {
        strayed.value = true;
        scheduleOnRN(begin);
      })
      .onUpdate(({ translationX }) => {
        const drawn = (way * translationX) / FRICTION / ACTIONS_WIDTH;
        out.value = Math.min(1, Math.max(0, drawn + (isOpen ? 1 : 0)));
      })
      .onEnd(({ translationX, velocityX }) => {
        const drawn = (way * (translationX + TOSS * velocityX)) / FRICTION;
        const opens = isOpen ? drawn > -THRESHOLD : drawn > THRESHOLD;
        settle(opens);
        scheduleOnRN(onSwipe, opens);
      })
      .onFinalize((_event, ended) => {
        if (!ended && strayed.value) settle(isOpen);
      });
    return { gesture, settle };
  }, [isOpen, onStart, onSwipe, out, strayed]);

  const wasOpen = useRef(isOpen);
  useEffect(() => {
    if (isOpen !== wasOpen.current) settle(isOpen);
    wasOpen.current = isOpen;
  }, [isOpen, settle]);

  // A browser ends even a swipe with a press on whatever it began on.
  const isPress = () => Platform.OS !== 'web' || !strayed.value;
  return { gesture, out, shown, isPress };
}
