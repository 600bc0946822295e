import { useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeOut, SPRING } from './motion';

const FAR = 96;
/** Points per second. */
const FAST = 900;

/** Lets a finger pull something down. Far or fast enough asks to dismiss it; it always comes back by itself. */
export function useDragDown(onDismiss: () => void) {
  const drag = useSharedValue(0);
  const dragged = useSharedValue(false);
  // The gesture is made once and still asks the latest drawn way out.
  const latest = useRef(onDismiss);
  latest.current = onDismiss;

  const gesture = useMemo(() => {
    const dismiss = () => latest.current();
    return Gesture.Pan()
      .activeOffsetY(6)
      .failOffsetX([-6, 6])
      .onBegin(() => {
        dragged.value = false;
      })
      .onStart(() => {
        dragged.value = true;
      })
      .onUpdate(({ translationY }) => {
        drag.value = Math.max(0, translationY);
      })
      .onEnd(({ translationY, velocityY }) => {
        if (translationY > FAR || velocityY > FAST) {
          drag.value = withTiming(0, { duration: DURATION.slow, easing: easeOut });
          scheduleOnRN(dismiss);
        } else {
          drag.value = withSpring(0, SPRING.sheet);
        }
      })
      .onFinalize((_event, ended) => {
        if (!ended) drag.value = withSpring(0, SPRING.sheet);
      });
  }, [drag, dragged]);

  // A browser ends a drag with a press on whatever it began on.
  const isDrag = () => dragged.value;
  return { drag, isDrag, gesture };
}
