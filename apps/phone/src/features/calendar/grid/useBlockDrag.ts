import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { haptics } from '#/design/buttons/haptic';
import { DURATION, easeOut, REDUCED_MOTION } from '#/design/motion/motion';
import { clock } from '#/platform/clock';
import { layoutIsRtl } from '#/platform/locale';
import { commitMove, commitResize, type Grid, type Span, shiftOf, stretchOf, yOf } from './grid-drags';
import { heldDrag, holdScroll } from './touches';

interface Block {
  span: Span;
  top: number;
  height: number;
  left: number;
  grid: Grid;
  /** The column of its day. */
  dayIndex: number;
  draggable: boolean;
  onDrop: (span: Span) => void;
}

interface Travel {
  translationX: number;
  translationY: number;
}

const MOVE_HOLD_MS = 250;
const RESIZE_HOLD_MS = 150;
/** A browser ends a drag with a press on whatever it began on. */
const PRESS_ENDS_MS = 50;

const glide = (to: number) =>
  REDUCED_MOTION ? to : withTiming(to, { duration: DURATION.fast, easing: easeOut });

/**
 * Lets a finger that is held down move a block, or pull at its end. Meanwhile `held` is the time that it would get, and
 * `isPress` tells a press from the end of a drag.
 */
export function useBlockDrag(block: Block) {
  const { top, height, left, draggable } = block;
  const [tx, ty, dh, lift] = [useSharedValue(0), useSharedValue(0), useSharedValue(0), useSharedValue(0)];
  const [held, setHeld] = useState<Span | null>(null);
  const isDragging = useRef(false);
  const wasDragged = useRef(false);

  const show = ({ start, end } = block.span) =>
    setHeld((held) => (held?.start === start && held.end === end ? held : { start, end }));
  const shiftBy = ({ translationX: dx, translationY: dy }: Travel) =>
    shiftOf(layoutIsRtl() ? -dx : dx, dy, block.dayIndex, block.grid);
  const drop = (span: Span | null) => {
    isDragging.current = false;
    if (span) block.onDrop(span);
  };
  const steps = {
    begin() {
      void haptics.tap();
      holdScroll(true);
      isDragging.current = true;
      wasDragged.current = true;
      lift.value = glide(1);
      show();
    },
    move(travel: Travel) {
      const shift = shiftBy(travel);
      tx.value = glide(shift.days * block.grid.colW * (layoutIsRtl() ? -1 : 1));
      ty.value = glide(yOf(shift.minutes, block.grid.scale));
      show(commitMove(block.span, shift) ?? undefined);
    },
    resize({ translationY }: Travel) {
      dh.value = glide(stretchOf(translationY, block.height, block.grid.scale));
      show(commitResize(block.span, translationY, block.grid.scale) ?? undefined);
    },
    dropMoved: (travel: Travel) => drop(commitMove(block.span, shiftBy(travel))),
    dropResized: ({ translationY }: Travel) => drop(commitResize(block.span, translationY, block.grid.scale)),
    end() {
      isDragging.current = false;
      holdScroll(false);
      setHeld(null);
      clock.after(PRESS_ENDS_MS, () => {
        wasDragged.current = false;
      });
    },
  };
  // A running gesture always meets the newest block.
  const latest = useRef(steps);
  latest.current = steps;

  // In the moment in which it is drawn in its new place: sooner or later, it would be seen elsewhere.
  // biome-ignore lint/correctness/useExhaustiveDependencies: any of these may be that moment.
  useLayoutEffect(() => {
    if (isDragging.current) return;
    for (const value of [tx, ty, dh, lift]) value.value = 0;
  }, [held, top, height, left]);

  const gestures = useMemo(() => {
    const drag = (holdMs: number) =>
      heldDrag(holdMs)
        .runOnJS(true)
        .enabled(draggable)
        .onStart(() => latest.current.begin())
        .onFinalize(() => latest.current.end());
    return {
      move: drag(MOVE_HOLD_MS)
        .onUpdate((travel) => latest.current.move(travel))
        .onEnd((travel, succeeded) => succeeded && latest.current.dropMoved(travel)),
      resize: drag(RESIZE_HOLD_MS)
        .onUpdate((travel) => latest.current.resize(travel))
        .onEnd((travel, succeeded) => succeeded && latest.current.dropResized(travel)),
    };
  }, [draggable]);

  const motion = useAnimatedStyle(() => ({
    height: height + dh.value,
    opacity: 1 - 0.1 * lift.value,
    transform: [{ translateX: tx.value }, { translateY: ty.value }, { scale: 1 + 0.02 * lift.value }],
  }));
  return { gestures, motion, held, isPress: () => !wasDragged.current };
}
