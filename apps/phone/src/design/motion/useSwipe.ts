import { useEffect, useMemo, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { layoutIsRtl } from '#/platform/locale';
import { REDUCED_MOTION } from './motion';

/** A finger that has gone this far, and no further up or down, swipes. */
const CLAIM = 10;
/** The share of a second for which its speed carries a row on. */
const TOSS = 0.05;
const SPRING = { damping: 20, stiffness: 220, mass: 1, overshootClamping: true };

/** How far a row goes, and what for. */
interface SwipeWay {
  /** Of what lies behind its end. */
  width: number;
  /** Drawn this far, the row stays open over it. */
  opensAt: number;
  /** How far the finger goes while the row goes by one. */
  friction: number;
  /** What lies behind its start is done once the row is left this far out. */
  pull?: { width: number; doneAt: number };
}

interface Swipe {
  isOpen: boolean;
  isEnabled?: boolean;
  /** The row begins to open. */
  onStart: () => void;
  /** Where the row has been left. */
  onSwipe: (open: boolean) => void;
  onPull?: () => void;
}

/**
 * Lets a finger draw a row aside. `x` tells how far it has gone, below 0 towards its start, and `shown` whether anything behind
 * it can be seen.
 */
export function useSwipe({ width, opensAt, friction, pull }: SwipeWay, swipe: Swipe) {
  const { isOpen, isEnabled = true } = swipe;
  const [shown, setShown] = useState(false);
  const x = useSharedValue(isOpen ? -width : 0);
  const strayed = useSharedValue(false);
  const towardsEnd = layoutIsRtl() ? -1 : 1;
  const latest = useRef(swipe);
  latest.current = swipe;
  if (isOpen && !shown) setShown(true);

  const [pullWidth, pullDoneAt] = [pull?.width ?? 0, pull?.doneAt ?? Number.POSITIVE_INFINITY];
  const { gesture, settle } = useMemo(() => {
    const hide = () => setShown(false);
    const begin = () => {
      setShown(true);
      if (!isOpen) latest.current.onStart();
    };
    const leave = (open: boolean, isPulled: boolean) => {
      latest.current.onSwipe(open);
      if (isPulled) latest.current.onPull?.();
    };

    const settle = (open: boolean) => {
      'worklet';
      const rest = open ? -width : 0;
      const left = () => {
        'worklet';
        if (!open) scheduleOnRN(hide);
      };
      if (REDUCED_MOTION) {
        x.value = rest;
        left();
      } else {
        x.value = withSpring(rest, SPRING, (finished) => {
          if (finished) left();
        });
      }
    };

    const gesture = Gesture.Pan()
      .enabled(isEnabled)
      .activeOffsetX(isOpen || pullWidth > 0 ? [-CLAIM, CLAIM] : -towardsEnd * CLAIM)
      .failOffsetY([-CLAIM, CLAIM])
      .onBegin(() => {
        strayed.value = false;
      })
      .onStart(() => {
        strayed.value = true;
        scheduleOnRN(begin);
      })
      .onUpdate(({ translationX }) => {
        const drawn = (towardsEnd * translationX) / friction - (isOpen ? width : 0);
        x.value = Math.min(pullWidth, Math.max(-width, drawn));
      })
      .onEnd(({ translationX, velocityX }) => {
        const isPulled = !isOpen && (towardsEnd * translationX) / friction > pullDoneAt;
        const drawn = (-towardsEnd * (translationX + TOSS * velocityX)) / friction;
        const opens = drawn > (isOpen ? -opensAt : opensAt);
        settle(opens);
        scheduleOnRN(leave, opens, isPulled);
      })
      .onFinalize((_event, ended) => {
        if (!ended && strayed.value) settle(isOpen);
      });
    return { gesture, settle };
  }, [isOpen, isEnabled, width, opensAt, friction, pullWidth, pullDoneAt, towardsEnd, x, strayed]);

  const wasOpen = useRef(isOpen);
  useEffect(() => {
    if (isOpen !== wasOpen.current) settle(isOpen);
    wasOpen.current = isOpen;
  }, [isOpen, settle]);

  const motion = useAnimatedStyle(() => ({ transform: [{ translateX: towardsEnd * x.value }] }));
  // A browser ends even a swipe with a press on whatever it began on.
  const isPress = () => Platform.OS !== 'web' || !strayed.value;
  return { gesture, motion, x, shown, isPress };
}
