import { pointerFraction } from '@ruvo/client/remote-browser/cursor';
import type { BrowserPointer } from '@ruvo/protocol/computers/remote-browser';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size as fontSize, radius, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { PointerArrow, TIP } from '#/features/remote-browser/PointerArrow';
import { tr } from '#/i18n/lookup';

interface BrowserCursorProps {
  pointer: BrowserPointer;
  /** The assistant's latest in this tab. */
  events: readonly BrowserPointer[];
  /** What it does there; empty when nothing can be said. */
  action: string;
  /** Of the page's picture, in points. */
  size: { width: number; height: number };
}

const GLIDE = { duration: 140, easing: Easing.out(Easing.cubic) };
const RIPPLE = { duration: 360, easing: Easing.out(Easing.cubic) };
const RIPPLE_SIZE = 28;
/** Each press ripples once, however often it is told. */
const REMEMBERED = 128;
/** Further to the right, the label stands before the pointer; further down, above it. */
const NEAR_END = 0.6;
const NEAR_FOOT = 0.8;

const pressesIn = (events: readonly BrowserPointer[]) => events.filter(({ kind }) => kind === 'down');

/** The assistant's pointer over its page. */
export function BrowserCursor({ pointer, events, action, size }: BrowserCursorProps) {
  const { width, height } = size;
  const x = useSharedValue(width / 2);
  const y = useSharedValue(height / 2);
  const ripple = useSharedValue(0);
  // Those that were there before the cursor are over.
  const [seen] = useState(() => new Set(pressesIn(events).map(({ seq }) => seq)));

  useEffect(() => {
    const glideTo = (target: BrowserPointer) => {
      const place = pointerFraction(target);
      x.value = REDUCED_MOTION ? place.x * width : withTiming(place.x * width, GLIDE);
      y.value = REDUCED_MOTION ? place.y * height : withTiming(place.y * height, GLIDE);
    };
    glideTo(pointer);
    for (const press of pressesIn(events)) {
      if (seen.has(press.seq)) continue;
      seen.add(press.seq);
      for (const seq of seen) if (seen.size > REMEMBERED) seen.delete(seq);
      glideTo(press);
      if (!REDUCED_MOTION) ripple.value = withSequence(withTiming(1, { duration: 0 }), withTiming(0, RIPPLE));
    }
  }, [pointer, events, width, height, seen, x, y, ripple]);

  const place = useAnimatedStyle(() => ({ transform: [{ translateX: x.value }, { translateY: y.value }] }));
  const spreading = useAnimatedStyle(() => ({
    opacity: 0.65 * ripple.value,
    transform: [{ scale: 0.55 + 1.1 * (1 - ripple.value) }],
  }));
  const at = pointerFraction(pointer);
  return (
    <Animated.View aria-hidden style={[styles.cursor, place]}>
      <Animated.View style={[styles.ripple, spreading]} />
      <View style={styles.arrow}>
        <PointerArrow halo width={24} height={30} />
      </View>
      <View
        style={[
          styles.label,
          at.x > NEAR_END ? { right: 4 } : { left: 16 },
          at.y > NEAR_FOOT ? { bottom: 4 } : { top: 24 },
        ]}
      >
        <Text numberOfLines={1} maxFontSizeMultiplier={1} style={styles.words}>
          {verbatim(action ? `Ruvo · ${tr(action)}` : 'Ruvo')}
        </Text>
      </View>
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    cursor: { position: 'absolute', left: 0, top: 0, width: 0, height: 0, pointerEvents: 'none' },
    arrow: { position: 'absolute', left: -TIP.x, top: -TIP.y },
    ripple: {
      position: 'absolute',
      left: -RIPPLE_SIZE / 2,
      top: -RIPPLE_SIZE / 2,
      width: RIPPLE_SIZE,
      height: RIPPLE_SIZE,
      borderRadius: RIPPLE_SIZE / 2,
      backgroundColor: colors.accent,
    },
    label: {
      position: 'absolute',
      paddingHorizontal: 7,
      paddingVertical: 2,
      borderRadius: radius.full,
      backgroundColor: '#101014',
    },
    words: { fontSize: fontSize.caption, lineHeight: 16, fontWeight: weight.semibold, color: '#ffffff' },
  }),
);
