import { useMemo, useRef } from 'react';
import { useWindowDimensions } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { ReduceMotion, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeIn, SPRING } from '#/design/motion/motion';

/** A finger that has gone this far aside swipes, unless it has strayed further up or down before. */
const CLAIM = 14;
const STRAY = 20;
/** Drawn this far, or tossed this fast, a card goes. */
const FAR = 130;
const FAST = 900;

// What follows a finger does so whatever the system says about motion.
const BACK = { ...SPRING.sheet, reduceMotion: ReduceMotion.Never };
const AWAY = { duration: DURATION.base, easing: easeIn, reduceMotion: ReduceMotion.Never };

/** A browser would drag words that are marked, and not the card. */
const unmark = () => globalThis.getSelection?.()?.removeAllRanges();

/**
 * Lets a finger swipe a card away, to the right if its answer was known. `onSwipe` tells whether that counted: if not,
 * the card comes back.
 */
export function useSwipeAway(isEnabled: boolean, onSwipe: (rating: 1 | 3) => Promise<boolean>) {
  const { width } = useWindowDimensions();
  const x = useSharedValue(0);
  const latest = useRef(onSwipe);
  latest.current = onSwipe;

  const gesture = useMemo(() => {
    const rate = async (rating: 1 | 3) => {
      if (!(await latest.current(rating))) x.value = withSpring(0, BACK);
    };
    return Gesture.Pan()
      .enabled(isEnabled)
      .activeOffsetX([-CLAIM, CLAIM])
      .failOffsetY([-STRAY, STRAY])
      .onBegin(() => scheduleOnRN(unmark))
      .onUpdate(({ translationX }) => {
        x.value = translationX;
      })
      .onEnd(({ translationX, velocityX }, succeeded) => {
        const isGone = Math.abs(translationX) > Math.min(FAR, width * 0.3) || Math.abs(velocityX) > FAST;
        // The phone takes a swipe from its edge for itself: that one leads back, and says nothing about the card.
        if (!succeeded || !isGone) {
          x.value = withSpring(0, BACK);
          return;
        }
        const way = translationX > 0 ? 1 : -1;
        x.value = withTiming(way * 1.2 * width, AWAY, (isDone) => {
          if (isDone) scheduleOnRN(rate, way > 0 ? 3 : 1);
        });
      });
  }, [isEnabled, width, x]);
  return { gesture, x };
}
