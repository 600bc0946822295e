import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Platform } from 'react-native';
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
  /** When the hours moved last. */
  scrolledAt: RefObject<number>;
  draggable: boolean;
  onDrop: (span: Span) => void;
  onPress: () => void;
}

interface Travel {
  translationX: number;
  translationY: number;
}

/** As long as a phone's own long press: a thumb that rests for less than that goes on to scroll. */
const MOVE_HOLD_MS = 400;
/** The end lies within the block, and must be first. */
const RESIZE_HOLD_MS = 350;
/** A finger that stops the hours as they run on comes down soon after they have moved. A browser lets it only scroll. */
const STOPPED_MS = MOVE_HOLD_MS + 100;
/** A finger that means to stay slips so far. */
const SLIP = 12;
/** A browser ends a drag with a press on whatever it began on. */
const PRESS_ENDS_MS = 50;

const glide = (to: number) =>
  REDUCED_MOTION ? to : withTiming(to, { duration: DURATION.fast, easing: easeOut });

/**
 * Lets a finger that is held down move a block, or pull at its end. Meanwhile `held` is the time that it would get. `press`
 * is what a press does, unless it is the end of a drag; one that was held for long and pulled at nothing does it, too.
 */
export function useBlockDrag(block: Block) {
  const { top, height, left, draggable } = block;
  const [tx, ty, dh, lift] = [useSharedValue(0), useSharedValue(0), useSharedValue(0), useSharedValue(0)];
  const [held, setHeld] = useState<Span | null>(null);
  const drag = useRef<'held' | 'pulled' | null>(null);
  const wasHeld = useRef(false);
  /** Where two gestures wait for the same finger, one ends as the other begins. */
  const stayHeld = useRef(() => {});

  const show = ({ start, end } = block.span) =>
    setHeld((held) => (held?.start === start && held.end === end ? held : { start, end }));
  const shiftBy = ({ translationX: dx, translationY: dy }: Travel) =>
    shiftOf(layoutIsRtl() ? -dx : dx, dy, block.dayIndex, block.grid);
  const isPulled = ({ translationX: dx, translationY: dy }: Travel) => {
    if (drag.current === 'held' && Math.hypot(dx, dy) > SLIP) drag.current = 'pulled';
    return drag.current === 'pulled';
  };
  const drop = (travel: Travel, span: Span | null) => {
    const wasPulled = isPulled(travel);
    if (drag.current === 'held') clock.after(PRESS_ENDS_MS, () => latest.current.press());
    drag.current = null;
    if (wasPulled && span) block.onDrop(span);
  };
  const steps = {
    begin() {
      stayHeld.current();
      wasHeld.current = true;
      if (Platform.OS !== 'web' && clock.elapsed() - block.scrolledAt.current < STOPPED_MS) return;
      void haptics.tap();
      holdScroll(true);
      drag.current = 'held';
      lift.value = glide(1);
      show();
    },
    move(travel: Travel) {
      if (!isPulled(travel)) return;
      const shift = shiftBy(travel);
      tx.value = glide(shift.days * block.grid.colW * (layoutIsRtl() ? -1 : 1));
      ty.value = glide(yOf(shift.minutes, block.grid.scale));
      show(commitMove(block.span, shift) ?? undefined);
    },
    resize(travel: Travel) {
      if (!isPulled(travel)) return;
      const { translationY } = travel;
      dh.value = glide(stretchOf(translationY, block.height, block.grid.scale));
      show(commitResize(block.span, translationY, block.grid.scale) ?? undefined);
    },
    dropMoved: (travel: Travel) => drop(travel, commitMove(block.span, shiftBy(travel))),
    dropResized: (travel: Travel) =>
      drop(travel, commitResize(block.span, travel.translationY, block.grid.scale)),
    press: () => block.onPress(),
    end() {
      drag.current = null;
      holdScroll(false);
      setHeld(null);
      stayHeld.current = clock.after(PRESS_ENDS_MS, () => {
        wasHeld.current = false;
      });
    },
  };
  // A running gesture always meets the newest block.
  const latest = useRef(steps);
  latest.current = steps;

  // In the moment in which it is drawn in its new place: sooner or later, it would be seen elsewhere.
  // biome-ignore lint/correctness/useExhaustiveDependencies: any of these may be that moment.
  useLayoutEffect(() => {
    if (drag.current) return;
    for (const value of [tx, ty, dh, lift]) value.value = 0;
  }, [held, top, height, left]);

  const gestures = useMemo(() => {
    const gesture = (holdMs: number) =>
      heldDrag(holdMs)
        .runOnJS(true)
        .enabled(draggable)
        .onStart(() => latest.current.begin())
        .onFinalize(() => latest.current.end());
    return {
      move: gesture(MOVE_HOLD_MS)
        .onUpdate((travel) => latest.current.move(travel))
        .onEnd((travel, succeeded) => succeeded && latest.current.dropMoved(travel)),
      resize: gesture(RESIZE_HOLD_MS)
        .onUpdate((travel) => latest.current.resize(travel))
        .onEnd((travel, succeeded) => succeeded && latest.current.dropResized(travel)),
    };
  }, [draggable]);

  const motion = useAnimatedStyle(() => ({
    height: height + dh.value,
    opacity: 1 - 0.1 * lift.value,
    transform: [{ translateX: tx.value }, { translateY: ty.value }, { scale: 1 + 0.02 * lift.value }],
  }));
  return { gestures, motion, held, press: () => !wasHeld.current && block.onPress() };
}
