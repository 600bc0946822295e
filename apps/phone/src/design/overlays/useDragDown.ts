import { useMemo, useRef } from 'react';
import { Gesture, State } from 'react-native-gesture-handler';
import { useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeOut, SPRING } from '#/design/motion/motion';

/** A finger that has moved down this far begins to drag. */
const DRAG_DISTANCE = 6;
/** A finger that has moved this far in any direction no longer presses what it touched. */
const PRESS_DISTANCE = 12;
const DISMISS_DISTANCE = 96;
/** Points per second. */
const DISMISS_SPEED = 900;

/**
 * Lets a finger pull something down. A far or fast pull calls `onDismiss`. It springs back either way, since its owner
 * decides whether it goes.
 */
export function useDragDown(onDismiss: () => void) {
  const drag = useSharedValue(0);
  const strayed = useSharedValue(false);
  const began = useSharedValue({ x: 0, y: 0 });
  // The gesture is built once, yet must call the latest `onDismiss`.
  const latest = useRef(onDismiss);
  latest.current = onDismiss;

  const gesture = useMemo(() => {
    const dismiss = () => latest.current();
    return (
      Gesture.Pan()
        // The library's own limits would drop a quick flick that strays a little to the side.
        .manualActivation(true)
        .onBegin(({ absoluteX, absoluteY }) => {
          began.value = { x: absoluteX, y: absoluteY };
          strayed.value = false;
        })
        .onTouchesMove(({ allTouches: [finger], state }, pan) => {
          if (!finger || state !== State.BEGAN) return;
          const down = finger.absoluteY - began.value.y;
          const aside = Math.abs(finger.absoluteX - began.value.x);
          if (down > DRAG_DISTANCE && down > aside) pan.activate();
          if (Math.max(Math.abs(down), aside) > PRESS_DISTANCE) strayed.value = true;
        })
        .onStart(() => {
          strayed.value = true;
        })
        // The library counts from where the drag began, which is further down than the finger's first touch.
        .onUpdate(({ absoluteY }) => {
          drag.value = Math.max(0, absoluteY - began.value.y);
        })
        .onEnd(({ absoluteY, velocityY }) => {
          if (absoluteY - began.value.y > DISMISS_DISTANCE || velocityY > DISMISS_SPEED) {
            drag.value = withTiming(0, { duration: DURATION.slow, easing: easeOut });
            scheduleOnRN(dismiss);
          } else {
            drag.value = withSpring(0, SPRING.sheet);
          }
        })
        .onFinalize((_event, ended) => {
          if (!ended) drag.value = withSpring(0, SPRING.sheet);
        })
    );
  }, [drag, strayed, began]);

  // However far a touch has moved, a browser ends it with a press on whatever it began on.
  const isPress = () => !strayed.value;
  return { drag, isPress, gesture };
}
