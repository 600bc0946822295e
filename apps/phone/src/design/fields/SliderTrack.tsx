/*
 * Turns touches, keys and screen reader actions into values between `min` and `max`. A touch gives
 * a place along the measured width, while keys and actions count in steps from the present value;
 * both end in `sliderValue` and `onChange`. The value stays with the owner, and the thumb is drawn
 * from what it passes back. Until the first layout the width is 0, and touches are ignored.
 */
import { useMemo, useRef, useState } from 'react';
import { type AccessibilityActionEvent, Platform, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { tap } from '#/design/buttons/haptic';
import { OWN_COLORS } from '#/design/styles';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, depth, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { sliderFraction, sliderValue } from './slider-values';

interface SliderTrackProps {
  label: Words;
  /** How the value is spoken. */
  shown: string;
  min: number;
  max: number;
  /**
   * Without it, a key or a screen reader action moves the value by a twentieth of the range.
   */
  step?: number;
  value: number;
  onChange: (value: number) => void;
  /** The size of its thumb. */
  thumb?: number;
  height?: number;
}

/** How many steps a key moves it. */
const KEYS: Partial<Record<string, number>> = {
  ArrowUp: 1,
  ArrowRight: 1,
  ArrowDown: -1,
  ArrowLeft: -1,
  Home: Number.NEGATIVE_INFINITY,
  End: Number.POSITIVE_INFINITY,
};

/** A line with a thumb on it, which moves a value. It belongs where the layout runs from the left: numbers grow to the right. */
export function SliderTrack({
  label,
  shown,
  min,
  max,
  step,
  value,
  onChange,
  thumb = 22,
  height = 40,
}: SliderTrackProps) {
  const [width, setWidth] = useState(0);
  const place = sliderFraction(value, min, max) * width;

  // A running gesture always sets the newest slider.
  const set = useRef<(x: number) => void>(undefined);
  // Replaced on every render, so it closes over the current width, limits and `onChange`. The
  // check on the width also keeps `x / width` from dividing by zero.
  set.current = (x) => {
    if (width > 0) onChange(sliderValue(x / width, min, max, step));
  };
  // From 40 in a range of 0 to 100 with no `step`, one step up asks for 40 + 1 × 5 = 45. Home and
  // End ask for an infinite value, so this relies on the slider helpers to hold it within the
  // limits.
  const nudge = (steps: number) => {
    tap();
    const next = value + steps * (step ?? (max - min) / 20);
    onChange(sliderValue(sliderFraction(next, min, max), min, max, step));
  };

  // Built once, so a render in the middle of a drag doesn't replace the gesture; that is why its
  // handlers go through `set`. They run on the JS thread, where the ref and the owner's callback
  // live. Moving 4 points sideways starts the drag, and 12 points up or down gives it up, leaving
  // the touch to a scrolling page.
  const gesture = useMemo(() => {
    const drag = Gesture.Pan()
      .runOnJS(true)
      .activeOffsetX([-4, 4])
      .failOffsetY([-12, 12])
      .onBegin(({ x }) => set.current?.(x))
      .onUpdate(({ x }) => set.current?.(x));
    const press = Gesture.Tap()
      .runOnJS(true)
      .onEnd(({ x }, succeeded) => {
        if (succeeded) set.current?.(x);
      });
    return Gesture.Race(drag, press);
  }, []);

  // Browsers speak for what has the focus, and move a slider by its keys.
  const keys = Platform.OS === 'web' && {
    tabIndex: 0 as const,
    // Only the keys in `KEYS` are kept from the browser, which would scroll the page with them;
    // Tab and the others still do their usual work.
    onKeyDown: (event: { key: string; preventDefault: () => void }) => {
      const steps = KEYS[event.key];
      if (steps === undefined) return;
      event.preventDefault();
      nudge(steps);
    },
  };
  // The thumb is centred on the end of the fill, but never starts left of the track: with the fill
  // at 5 and a thumb of 22, 5 − 11 = −6 becomes 0.
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <View
        {...keys}
        accessible
        role="slider"
        aria-label={textOf(label)}
        aria-valuemin={min}
        aria-valuemax={max}
        aria-valuenow={value}
        aria-valuetext={shown}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) =>
          nudge(nativeEvent.actionName === 'increment' ? 1 : -1)
        }
        onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}
        style={[styles.track, { height }]}
      >
        <View style={styles.rail} />
        <View style={[styles.fill, { width: place }]} />
        <View
          style={[
            styles.thumb,
            thumb < 16 ? { backgroundColor: colors.accent } : depth.e2,
            { left: Math.max(0, place - thumb / 2), width: thumb, height: thumb, borderRadius: thumb / 2 },
          ]}
        />
      </View>
    </GestureDetector>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    track: { flex: 1, justifyContent: 'center', borderRadius: radius.xs, ...OWN_COLORS },
    rail: { height: 4, borderRadius: 2, backgroundColor: colors.pressed },
    fill: { position: 'absolute', left: 0, height: 4, borderRadius: 2, backgroundColor: colors.accent },
    thumb: { position: 'absolute', backgroundColor: '#FFFFFF' },
  }),
);
