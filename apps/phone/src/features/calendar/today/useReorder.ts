import { useCallback, useLayoutEffect, useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { easeOut } from '#/design/motion/motion';
import { dropSlot, roomFor, slotOffset, withinList } from './drop-slot';

const GLIDE_MS = 140;
const glide = (to: number, done?: () => void) => {
  'worklet';
  return withTiming(to, { duration: GLIDE_MS, easing: easeOut }, done);
};

/** What moves while a row of a list is dragged. Rows are told apart by their places, -1 is none. */
export interface Reorder {
  heights: SharedValue<number[]>;
  active: SharedValue<number>;
  target: SharedValue<number>;
  dragY: SharedValue<number>;
  /** A row has been laid out. */
  measure: (id: string, height: number) => void;
}

export function useReorder(ids: readonly string[]): Reorder {
  const heights = useSharedValue<number[]>([]);
  const [active, target, dragY] = [useSharedValue(-1), useSharedValue(-1), useSharedValue(0)];
  const measured = useRef(new Map<string, number>());
  const latest = useRef(ids);
  latest.current = ids;

  const share = useCallback(() => {
    heights.value = latest.current.map((id) => measured.current.get(id) ?? 0);
  }, [heights]);

  // In the moment in which the rows are drawn in their new places. A drag ends when the list changes under it.
  const order = ids.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the order is the reason.
  useLayoutEffect(() => {
    [active.value, target.value, dragY.value] = [-1, -1, 0];
    share();
  }, [order, share, active, target, dragY]);

  const measure = useCallback(
    (id: string, height: number) => {
      measured.current.set(id, height);
      share();
    },
    [share],
  );
  return useMemo(
    () => ({ heights, active, target, dragY, measure }),
    [heights, active, target, dragY, measure],
  );
}

/** Lets a finger on the grip move its row. `onDrop` gets the place at which it was let go. */
export function useRowDrag(
  { heights, active, target, dragY }: Reorder,
  index: number,
  onDrop: (to: number) => void,
) {
  const latest = useRef(onDrop);
  latest.current = onDrop;

  const gesture = useMemo(() => {
    const rest = () => {
      'worklet';
      active.value = -1;
      target.value = -1;
      dragY.value = 0;
    };
    const drop = (to: number) => {
      latest.current(to);
      // Its neighbours may have left no room, and the list is as before.
      setTimeout(rest);
    };
    return Gesture.Pan()
      .activeOffsetY([-4, 4])
      .failOffsetX([-24, 24])
      .onStart(() => {
        active.value = index;
        target.value = index;
        dragY.value = 0;
      })
      .onUpdate(({ translationY }) => {
        if (active.value !== index) return;
        dragY.value = withinList(heights.value, index, translationY);
        target.value = dropSlot(heights.value, index, translationY);
      })
      .onFinalize((_event, succeeded) => {
        if (active.value !== index) return;
        const to = succeeded ? target.value : index;
        target.value = to;
        dragY.value = glide(slotOffset(heights.value, index, to), () => {
          'worklet';
          if (active.value !== index) return;
          if (to === index) rest();
          else scheduleOnRN(drop, to);
        });
      });
  }, [heights, active, target, dragY, index]);

  const motion = useAnimatedStyle(() => {
    const isActive = active.value === index;
    const isResting = active.value === -1;
    const room = isResting ? 0 : roomFor(heights.value, active.value, target.value, index);
    const y = isActive ? dragY.value : isResting ? 0 : glide(room);
    return {
      zIndex: isActive ? 1 : 0,
      shadowColor: '#0B0B10',
      shadowOpacity: isActive ? 0.12 : 0,
      shadowOffset: { width: 0, height: 4 },
      shadowRadius: 10,
      elevation: isActive ? 4 : 0,
      transform: [{ translateY: y }],
    };
  });
  return { gesture, motion };
}
