/*
 * Turns touches on the bare grid into requests for a new event. A tap asks at once; a finger that
 * is held first opens a preview, stretches it while moving, and asks when it is let go. The
 * gestures are built once and reach the current handlers through a ref, while the preview lives
 * both in a ref for those handlers and in state for drawing. Nothing is saved here: the parent
 * receives a start and an end in milliseconds.
 */
import { fmtTimeRange } from '@ruvo/client/time/time-formats';
import { memo, useMemo, useRef, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { haptics } from '#/design/buttons/haptic';
import { isMeantAt } from '#/design/buttons/second-press';
import { keyboard } from '#/design/fields/keyboard';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, shadow } from '#/design/theme';
import { themed } from '#/design/themed';
import { layoutIsRtl } from '#/platform/locale';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';
import { heightOf } from './event-place';
import {
  columnAt,
  type Grid,
  lengthOf,
  minutesAt,
  newSpan,
  type Span,
  snapMin,
  stepAt,
  xOf,
  yOf,
} from './grid-drags';
import { heldDrag, holdScroll, useNoClicks } from './touches';

interface NewEventLayerProps {
  grid: Grid;
  onCreate: (start: number, end: number) => void;
}

const HOLD_MS = 380;
const TAP_REACH = 10;

interface Point {
  x: number;
  y: number;
}

interface Drawn {
  column: number;
  /** Where the finger came down, in minutes of the day. */
  anchor: number;
  /**
   * Timestamps, worked out anew from the anchor as the finger moves, so the span can grow upwards
   * as well as downwards.
   */
  span: Span;
}

/**
 * The empty grid. A tap asks for a new event, and so does a finger that is held down and then draws one. What stands on the
 * grid lies beside this layer, so that no touch means both.
 */
export const NewEventLayer = memo(function NewEventLayer({ grid, onCreate }: NewEventLayerProps) {
  const { days, colW, scale } = grid;
  const [drawn, setDrawn] = useState<Drawn | null>(null);
  // The handlers read this ref because a move or a drop may arrive before React has rendered the
  // last state. Change both through draw, or the preview and the created event could differ.
  const drawing = useRef<Drawn>(null);
  const draw = (next: Drawn | null) => {
    drawing.current = next;
    setDrawn(next);
  };

  // Touches count x from the left, while columns run from the right in a right-to-left layout, so
  // x is mirrored at the far edge of the last column. If that edge is at 390, a touch at 380
  // counts as 10.
  const placeAt = ({ x, y }: Point) => {
    const fromHours = layoutIsRtl() ? xOf(days.length, grid) - x : x;
    return { column: columnAt(fromHours, grid), minutes: minutesAt(y, scale) };
  };

  const steps = {
    tap(point: Point) {
      // Who taps beside a field is done with writing.
      if (keyboard.isVisible()) return keyboard.dismiss();
      const { column, minutes } = placeAt(point);
      // Two equal ends make newSpan choose the length itself: a tap at minute 607 asks for 10:00
      // to 10:30.
      const { start, end } = newSpan(days[column] ?? 0, minutes, minutes);
      onCreate(start, end);
    },
    // Scrolling is held from here on, so that the grid doesn't slide away under the drawing
    // finger; end lets go of it again.
    begin(point: Point) {
      const { column, minutes } = placeAt(point);
      const anchor = stepAt(minutes);
      void haptics.tap();
      holdScroll(true);
      draw({ column, anchor, span: newSpan(days[column] ?? 0, anchor, anchor) });
    },
    // Only y counts, so the event stays in the column where it began. Many moves fall within the
    // same step, and those cause no new render. From an anchor of 855, a finger at 780 gives 13:00
    // to 14:15.
    move({ y }: Point) {
      const { current } = drawing;
      if (!current) return;
      const span = newSpan(days[current.column] ?? 0, current.anchor, snapMin(minutesAt(y, scale)));
      if (span.start !== current.span.start || span.end !== current.span.end) draw({ ...current, span });
    },
    drop() {
      const { current } = drawing;
      if (current) onCreate(current.span.start, current.span.end);
    },
    // Runs after drop, which still needs the span, and also when a gesture fails or is cancelled.
    // It must therefore do no harm when begin has never run.
    end() {
      holdScroll(false);
      draw(null);
    },
  };
  // A running gesture always meets the newest grid.
  const latest = useRef(steps);
  latest.current = steps;

  const layer = useRef<View>(null);
  useNoClicks(layer);

  // Drawing renders this component again and again, and the empty dependency list keeps the same
  // gesture through all of it. Callbacks must go through latest, or they would keep the first grid
  // and the first onCreate. They run on the JS thread because they touch refs and React state.
  const gesture = useMemo(() => {
    const drag = heldDrag(HOLD_MS)
      .runOnJS(true)
      .onStart((point) => latest.current.begin(point))
      .onUpdate((point) => latest.current.move(point))
      .onEnd((_point, succeeded) => succeeded && latest.current.drop())
      .onFinalize(() => latest.current.end());
    // A finger that has moved wanted to turn the page.
    const press = Gesture.Tap()
      .maxDistance(TAP_REACH)
      .runOnJS(true)
      .onEnd((point, succeeded) => {
        // This check takes page coordinates, while the tap itself is placed by x and y within the
        // layer.
        const isMeant = succeeded && isMeantAt({ pageX: point.absoluteX, pageY: point.absoluteY });
        if (isMeant) latest.current.tap(point);
      });
    // The tap has to wait until the held drag has failed, so one touch can't create two events.
    return Gesture.Exclusive(drag, press);
  }, []);

  return (
    <>
      <GestureDetector gesture={gesture} touchAction="pan-y">
        <View
          ref={layer}
          accessible={Platform.OS !== 'web'}
          role="group"
          aria-label={textOf('Calendar grid. Tap a time to add an event.')}
          style={StyleSheet.absoluteFill}
        />
      </GestureDetector>
      {drawn ? (
        <View
          style={[
            blockLook.block,
            styles.drawn,
            {
              top: yOf(minutesOf(drawn), scale),
              height: heightOf(lengthOf(drawn.span), scale),
              start: xOf(drawn.column, grid) + 2,
              width: colW - 4,
            },
          ]}
        >
          <Text numberOfLines={1} maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={blockLook.time}>
            {verbatim(fmtTimeRange(drawn.span.start, drawn.span.end))}
          </Text>
        </View>
      ) : null}
    </>
  );
});

/**
 * Read from the clock and not from the time since midnight. On a day that skips an hour in the
 * night, 10:00 comes 540 minutes after midnight but belongs at 600 on the grid.
 */
const minutesOf = ({ span }: Drawn) => {
  const start = new Date(span.start);
  return start.getHours() * 60 + start.getMinutes();
};

/**
 * The preview is a sibling of the blocks in TimeGrid, and its zIndex of 4 lifts it above the now
 * line with 3.
 */
const styles = themed(() =>
  StyleSheet.create({
    drawn: {
      zIndex: 4,
      justifyContent: 'flex-start',
      paddingVertical: 2,
      paddingHorizontal: 5,
      backgroundColor: colors.float,
      ...shadow.float,
      borderWidth: 1.5,
      borderColor: colors.accent,
      pointerEvents: 'none',
    },
  }),
);
