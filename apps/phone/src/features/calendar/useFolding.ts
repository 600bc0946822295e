import { useEffect, useMemo, useRef, useState } from 'react';
import { type LayoutChangeEvent, type LayoutRectangle, Platform } from 'react-native';
import { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { keyboard } from '#/design/fields/keyboard';
import { DURATION, easeOut, REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenReader } from '#/features/voice/useScreenReader';
import { clock } from '#/platform/clock';
import { type Fold, foldAt } from './fold-rules';

/** Hours that have as much height need no more. */
const ENOUGH = 450;
/** A browser's page that is enlarged three times leaves less beside the controls. Then all of it scrolls. */
export const LEAST_HEIGHT = Platform.OS === 'web' ? 240 : 0;

/** Hours that are scrolled report it more often, also on a busy phone. */
const PAUSE_MS = 500;

/** What folds above the hours, and what they tell of the finger on them. */
export interface Folding {
  /** The height that they gain. */
  room: number;
  /** How much of it is folded, from 0 to 1. */
  part: SharedValue<number>;
  onTouch: (isDown: boolean) => void;
  onScroll: (y: number) => void;
}

/** Heights: of all that there is, of the controls, and of what stands above those that stay, and above their end. */
const PARTS = { whole: 0, controls: 0, above: 0, end: 0 };

/**
 * On a small phone some controls fold away while a finger scrolls the hours down, and come back as it scrolls up. Nothing is
 * laid out anew for that: the days are drawn higher, and the hours in them where they were.
 */
export function useFolding(hasHours: boolean) {
  const [{ whole, controls, above, end }, setParts] = useState(PARTS);
  const left = whole - controls;
  const isSmall = left >= LEAST_HEIGHT && left < ENOUGH;
  const isHeard = useScreenReader();
  // Where controls stand side by side, nothing is above the others, and nothing would be gained.
  const room = hasHours && isSmall && !isHeard && above > 0 ? above + controls - end : 0;

  const fold = useRef<Fold>({ isFolded: false, turn: 0 });
  const [isFolded, setFolded] = useState(false);
  const part = useSharedValue(0);
  useEffect(() => {
    const to = isFolded ? 1 : 0;
    part.value = REDUCED_MOTION ? to : withTiming(to, { duration: DURATION.base, easing: easeOut });
  }, [isFolded, part]);

  const { hours, unfold } = useMemo(() => {
    let isTouched = false;
    let moved = Number.NEGATIVE_INFINITY;
    /** Hours run on after a finger has let them go, and that is its doing, too. */
    const isByFinger = () => {
      const now = clock.elapsed();
      const isRunning = isTouched || now - moved < PAUSE_MS;
      if (isRunning) moved = now;
      return isRunning;
    };
    const set = (next: Fold) => {
      fold.current = next;
      setFolded(next.isFolded);
    };
    return {
      unfold: () => set({ ...fold.current, isFolded: false }),
      hours: {
        room,
        part,
        onTouch(isDown) {
          isTouched = isDown;
          // How far a quick finger has moved them may be heard only after it has gone.
          moved = clock.elapsed();
        },
        onScroll: (y) =>
          set(foldAt(y, fold.current, room, isByFinger() && room > 0 && !keyboard.isVisible())),
      } satisfies Folding as Folding,
    };
  }, [room, part]);
  useEffect(() => {
    if (room === 0) unfold();
  }, [room, unfold]);

  return {
    hours,
    isFolded,
    unfold,
    measure:
      (read: (layout: LayoutRectangle) => Partial<typeof PARTS>) =>
      ({ nativeEvent }: LayoutChangeEvent) =>
        setParts((parts) => ({ ...parts, ...read(nativeEvent.layout) })),
    faded: useAnimatedStyle(() => ({ opacity: Math.max(0, 1 - 2 * part.value) })),
    controls: useAnimatedStyle(() => ({ transform: [{ translateY: -part.value * above }] })),
    days: useAnimatedStyle(() => ({ transform: [{ translateY: -part.value * room }] })),
  };
}
