import { useMemo, useRef } from 'react';
import { type AccessibilityActionEvent, Platform, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { tap } from '#/design/buttons/haptic';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, font, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { usePlotWidth } from '#/features/rich-text/plots/usePlotWidth';
import { lt } from '#/i18n/chart-texts';
import { sliderFraction, sliderLabel, sliderValue } from './slider-values';

interface SliderProps {
  name: string;
  min: number;
  max: number;
  step?: number;
  value: number;
  onChange: (value: number) => void;
}

const THUMB = 22;
/** How many steps a key moves it. */
const KEYS: Partial<Record<string, number>> = {
  ArrowUp: 1,
  ArrowRight: 1,
  ArrowDown: -1,
  ArrowLeft: -1,
  Home: Number.NEGATIVE_INFINITY,
  End: Number.POSITIVE_INFINITY,
};

/** Moves one number of a formula. */
export function Slider({ name, min, max, step, value, onChange }: SliderProps) {
  const { width, onLayout } = usePlotWidth();
  const shown = sliderLabel(value, step);
  const place = sliderFraction(value, min, max) * width;

  // A running gesture always sets the newest slider.
  const set = useRef<(x: number) => void>(undefined);
  set.current = (x) => {
    if (width > 0) onChange(sliderValue(x / width, min, max, step));
  };
  const nudge = (steps: number) => {
    tap();
    const next = value + steps * (step ?? (max - min) / 20);
    onChange(sliderValue(sliderFraction(next, min, max), min, max, step));
  };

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
    onKeyDown: (event: { key: string; preventDefault: () => void }) => {
      const steps = KEYS[event.key];
      if (steps === undefined) return;
      event.preventDefault();
      nudge(steps);
    },
  };
  return (
    <View style={styles.row}>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
        {verbatim(name)}
      </Text>
      <GestureDetector gesture={gesture} touchAction="pan-y">
        <View
          {...keys}
          accessible
          role="slider"
          aria-label={lt('slider', { name })}
          aria-valuemin={min}
          aria-valuemax={max}
          aria-valuenow={value}
          aria-valuetext={shown}
          accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
          onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) =>
            nudge(nativeEvent.actionName === 'increment' ? 1 : -1)
          }
          onLayout={onLayout}
          style={styles.track}
        >
          <View style={styles.rail} />
          <View style={[styles.fill, { width: place }]} />
          <View style={[styles.thumb, { left: Math.max(0, place - THUMB / 2) }]} />
        </View>
      </GestureDetector>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.value}>
        {verbatim(shown)}
      </Text>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    // Numbers grow to the right in every language.
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: 40,
      paddingHorizontal: space(3),
      direction: 'ltr',
    },
    name: {
      minWidth: 14,
      fontFamily: font.math,
      fontStyle: 'italic',
      fontSize: size.input,
      color: colors.text,
    },
    track: { flex: 1, height: 40, justifyContent: 'center', borderRadius: radius.xs },
    rail: { height: 4, borderRadius: 2, backgroundColor: colors.pressed },
    fill: { position: 'absolute', left: 0, height: 4, borderRadius: 2, backgroundColor: colors.accent },
    thumb: {
      position: 'absolute',
      width: THUMB,
      height: THUMB,
      borderRadius: THUMB / 2,
      backgroundColor: '#FFFFFF',
      ...depth.e2,
    },
    value: { ...type.small, minWidth: 44, textAlign: 'right', fontVariant: ['tabular-nums'] },
  }),
);
