import { type RefObject, useCallback, useMemo, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeOut } from '#/design/motion/motion';
import { layoutIsRtl } from '#/platform/locale';

/** The widths of what lies under the row, at its start and at its end. */
export const CHECK_WIDTH = 84;
export const PLAN_WIDTH = 168;

/** The row follows the finger at half its speed. */
const FRICTION = 2;
const CHECK_TRAVEL = 70;
const PLAN_TRAVEL = 40;

/** Closes the row of a list that is open. */
export type OpenRow = RefObject<(() => void) | null>;

/**
 * Lets a finger draw a row aside. Towards its end, `onCheck` runs; towards its start, the row stays open over its buttons.
 * `isMoved` is true while anything under the row can be seen.
 */
export function useSwipe(isEnabled: boolean, openRow: OpenRow, onCheck: () => void) {
  const x = useSharedValue(0);
  const from = useSharedValue(0);
  const [isMoved, setMoved] = useState(false);
  const towardsEnd = layoutIsRtl() ? -1 : 1;

  const close = useCallback(() => {
    x.value = withTiming(0, { duration: DURATION.base, easing: easeOut }, (finished) => {
      if (finished) scheduleOnRN(setMoved, false);
    });
  }, [x]);

  const steps = {
    begin() {
      if (openRow.current !== close) openRow.current?.();
      openRow.current = close;
      setMoved(true);
    },
    check() {
      close();
      onCheck();
    },
  };
  const latest = useRef(steps);
  latest.current = steps;

  const gesture = useMemo(() => {
    const begin = () => latest.current.begin();
    const check = () => latest.current.check();
    return Gesture.Pan()
      .enabled(isEnabled)
      .activeOffsetX([-10, 10])
      .failOffsetY([-10, 10])
      .onStart(() => {
        from.value = x.value;
        scheduleOnRN(begin);
      })
      .onUpdate(({ translationX }) => {
        const moved = from.value + (towardsEnd * translationX) / FRICTION;
        x.value = Math.min(CHECK_WIDTH, Math.max(-PLAN_WIDTH, moved));
      })
      .onFinalize((_event, succeeded) => {
        const travelled = x.value - from.value;
        const wasOpen = from.value < 0;
        if (succeeded && !wasOpen && travelled > CHECK_TRAVEL) scheduleOnRN(check);
        else if (succeeded && travelled < (wasOpen ? 1 : -PLAN_TRAVEL)) {
          x.value = withTiming(-PLAN_WIDTH, { duration: DURATION.base, easing: easeOut });
        } else if (x.value !== 0) scheduleOnRN(close);
      });
  }, [x, from, close, towardsEnd, isEnabled]);

  const motion = useAnimatedStyle(() => ({ transform: [{ translateX: towardsEnd * x.value }] }));
  return { gesture, motion, isMoved, close };
}
