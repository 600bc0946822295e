import { useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DURATION, easeOut } from '#/design/motion/motion';
import { FITTED, MOST_SCALE, type Placement, type Size, settled, zoomed } from './placement';
import type { ZoomControls } from './zoom-controls';

/** How far down, or how fast, a finger throws the picture away. */
const THROW_DISTANCE = 110;
const THROW_SPEED = 900;
/** How far it must be dragged for the dark around it to be gone, and for the controls over it. */
const DARK_DISTANCE = 500;
const CONTROLS_DISTANCE = 120;
/** For how long an enlarged picture keeps the speed of the finger. */
const GLIDE_S = 0.15;
const DOUBLE_TAP_SCALE = 2.5;
const DOUBLE_TAP_MS = 300;

const EASE = { duration: DURATION.base, easing: easeOut };

/** What is under way since the first of the fingers touched. */
const STILL = { scale: 1, at: { x: 0, y: 0 }, x: 0, y: 0 };

/**
 * Lets fingers, the mouse and keys enlarge a picture and move it about. While all of it is in sight it can be thrown away, and
 * a tap beside it closes it.
 */
export function useZoom(picture: Size, screen: Size, onClose: () => void) {
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  /** Where it is moving by itself, for keys that are pressed faster than it moves. */
  const goal = useSharedValue(FITTED);
  const start = useSharedValue(FITTED);
  const moved = useSharedValue(STILL);
  const fingers = useSharedValue(0);
  const tappedAt = useSharedValue(0);
  // The gestures are built once for a size, yet must call the latest `onClose`.
  const latest = useRef(onClose);
  latest.current = onClose;

  const { width, height } = picture;
  const { width: screenWidth, height: screenHeight } = screen;

  const zoom = useMemo(() => {
    const sizes = [
      { width, height },
      { width: screenWidth, height: screenHeight },
    ] as const;
    const close = () => latest.current();
    const now = (): Placement => {
      'worklet';
      return { scale: scale.value, x: x.value, y: y.value };
    };
    const moveTo = (to: Placement) => {
      'worklet';
      goal.value = to;
      scale.value = withTiming(to.scale, EASE);
      x.value = withTiming(to.x, EASE);
      y.value = withTiming(to.y, EASE);
    };
    const follow = () => {
      'worklet';
      const by = moved.value;
      const to = zoomed(start.value, start.value.scale * by.scale, by.at);
      scale.value = to.scale;
      // What is fitted only goes down or up.
      x.value = to.scale === 1 ? 0 : to.x + by.x;
      y.value = to.y + by.y;
    };
    const begin = () => {
      'worklet';
      if (fingers.value === 0) {
        start.value = now();
        moved.value = STILL;
      }
      fingers.value += 1;
    };
    const end = (speedX = 0, speedY = 0) => {
      'worklet';
      fingers.value = Math.max(0, fingers.value - 1);
      if (fingers.value > 0) return;
      const rest = { scale: scale.value, x: x.value + GLIDE_S * speedX, y: y.value + GLIDE_S * speedY };
      moveTo(settled(rest, ...sizes));
    };
    const fromMiddle = (left: number, top: number) => {
      'worklet';
      return { x: left - screenWidth / 2, y: top - screenHeight / 2 };
    };

    const drag = Gesture.Pan()
      .maxPointers(2)
      .averageTouches(true)
      .onStart(begin)
      .onUpdate(({ translationX, translationY }) => {
        moved.value = { ...moved.value, x: translationX, y: translationY };
        follow();
      })
      .onEnd(({ translationY, velocityX, velocityY }) => {
        const isThrown = Math.abs(translationY) > THROW_DISTANCE || Math.abs(velocityY) > THROW_SPEED;
        if (scale.value === 1 && fingers.value === 1 && isThrown) scheduleOnRN(close);
        else end(velocityX, velocityY);
      });
    const pinch = Gesture.Pinch()
      .onStart(({ focalX, focalY }) => {
        begin();
        moved.value = { ...moved.value, at: fromMiddle(focalX, focalY) };
      })
      .onUpdate((event) => {
        moved.value = { ...moved.value, scale: event.scale };
        follow();
      })
      .onEnd(() => end());

    const tap = Gesture.Tap().onEnd(({ x: left, y: top }, succeeded) => {
      if (!succeeded) return;
      const at = fromMiddle(left, top);
      const isSecond = Date.now() - tappedAt.value < DOUBLE_TAP_MS;
      tappedAt.value = isSecond ? 0 : Date.now();
      const isBeside = 2 * Math.abs(at.x) > width || 2 * Math.abs(at.y) > height;
      if (isSecond) moveTo(scale.value > 1 ? FITTED : settled(zoomed(now(), DOUBLE_TAP_SCALE, at), ...sizes));
      else if (isBeside && scale.value === 1) scheduleOnRN(close);
    });

    return {
      gesture: Gesture.Race(Gesture.Simultaneous(drag, pinch), tap),
      controls: {
        zoomBy(factor, at) {
          const middle = at ? fromMiddle(at.x, at.y) : { x: 0, y: 0 };
          const wanted = Math.min(Math.max(goal.value.scale * factor, 1), MOST_SCALE);
          const to = settled(zoomed(goal.value, wanted, middle), ...sizes);
          if (!at) return moveTo(to);
          goal.value = to;
          scale.value = to.scale;
          x.value = to.x;
          y.value = to.y;
        },
        moveBy({ x: right, y: down }) {
          const { scale: kept, x: left, y: top } = goal.value;
          moveTo(settled({ scale: kept, x: left + right, y: top + down }, ...sizes));
        },
        reset: () => moveTo(FITTED),
      } satisfies ZoomControls,
    };
  }, [width, height, screenWidth, screenHeight, scale, x, y, goal, start, moved, fingers, tappedAt]);

  const pictureMotion = useAnimatedStyle(() => ({
    transform: [{ translateX: x.value }, { translateY: y.value }, { scale: scale.value }],
  }));
  const fading = (distance: number) => {
    'worklet';
    return scale.value > 1 ? 1 : 1 - Math.min(1, Math.abs(y.value) / distance);
  };
  const darkMotion = useAnimatedStyle(() => ({ opacity: fading(DARK_DISTANCE) }));
  const controlsMotion = useAnimatedStyle(() => ({ opacity: fading(CONTROLS_DISTANCE) }));
  /** For what would be hard to read on the picture. */
  const besideMotion = useAnimatedStyle(() => ({
    opacity: scale.value > 1 ? 0 : fading(CONTROLS_DISTANCE),
  }));
  return { ...zoom, pictureMotion, darkMotion, controlsMotion, besideMotion };
}
