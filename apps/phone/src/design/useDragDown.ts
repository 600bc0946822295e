import { useMemo, useRef } from 'react';
import { Gesture, State } from 'react-native-gesture-handler';
import { useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeOut, SPRING } from './motion';

const STILL = 6;
const ASTRAY = 12;
const FAR = 96;
/** Points per second. */
const FAST = 900;

/** Lets a finger pull something down. Far or fast enough asks to dismiss it; it always comes back by itself. */
export function useDragDown(onDismiss: () => void) {
  const drag = useSharedValue(0);
  const strayed = useSharedValue(false);
  const began = useSharedValue({ x: 0, y: 0 });
  // The gesture is made once and still asks the latest drawn way out.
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
          if (down > STILL && down > aside) pan.activate();
          if (Math.max(Math.abs(down), aside) > ASTRAY) strayed.value = true;
        })
        .onStart(() => {
          strayed.value = true;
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
        })
    );
  }, [drag, strayed, began]);

  // A browser ends every touch with a press on whatever it began on, however far it went.
  const isPress = () => !strayed.value;
  return { drag, isPress, gesture };
}
