/*
 * Plays the wordmark's entrance from a single clock, a shared value that runs evenly from 0 to 1.
 * Letters, symbol, flash and line each cut their own stretch out of it with `phase`, and most then
 * ease it with `slowing`. Because all parts read the same clock, their overlaps stay fixed and a
 * change of `LENGTH` stretches the whole scene evenly.
 */
import { useEffect, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import Svg, { LinearGradient, Path, Stop } from 'react-native-svg';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { colors } from '#/design/theme';
import { MorvaneDrawing } from './MorvaneDrawing';
import { MORVANE_LETTERS, MORVANE_MARK_SIZE, MORVANE_SYMBOL_OFFSET, MORVANE_WORDMARK_WIDTH } from './morvane';
import { PrismBar } from './PrismBar';
import { SymbolShapes } from './SymbolShapes';

/**
 * Milliseconds from the first letter to the end of the line, not counting `delay`.
 */
const LENGTH = 1500;

interface MorvaneIntroProps {
  /** The wordmark's height. */
  size?: number;
  color?: string;
  /** Milliseconds before it begins. */
  delay?: number;
  /** Whether a line in the brand's colours draws itself below. */
  line?: boolean;
}

/** The wordmark coming together: letters rise one by one, the symbol turns into its place and flashes. */
export function MorvaneIntro({ size = 30, color = colors.ink, delay = 0, line = true }: MorvaneIntroProps) {
  // Starting at 1 shows the finished picture at once: the letters in place, the symbol upright,
  // the flash gone and the line drawn.
  const time = useSharedValue(REDUCED_MOTION ? 1 : 0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it plays once, with the delay it was first given.
  useEffect(() => {
    if (!REDUCED_MOTION) {
      // Linear on purpose: the parts do their own easing, and a curve here would bend them all a
      // second time.
      time.value = withDelay(delay, withTiming(1, { duration: LENGTH, easing: Easing.linear }));
    }
  }, []);
  // The drawing's units become points by size / MORVANE_MARK_SIZE, the same scale that places the
  // symbol.
  const width = (size * MORVANE_WORDMARK_WIDTH) / MORVANE_MARK_SIZE;
  return (
    <View
      accessible
      role="img"
      aria-label="Ruvo AI"
      focusable={false}
      style={[styles.box, { width, height: line ? size + 14 : size }]}
    >
      {MORVANE_LETTERS.map((letter, index) => (
        <IntroLetter key={letter} letter={letter} index={index} time={time} size={size} color={color} />
      ))}
      <IntroSymbol time={time} size={size} color={color} />
      {line && <IntroLine time={time} size={size} width={width} />}
    </View>
  );
}

interface Layer {
  time: SharedValue<number>;
  size: number;
}

/** How far `time` has come between two moments, from 0 to 1. */
function phase(time: number, from: number, to: number) {
  'worklet';
  // Clamped, so a part rests at its start before its stretch and at its end after it. `from` and
  // `to` must differ, or this divides by zero.
  return Math.min(1, Math.max(0, (time - from) / (to - from)));
}

function slowing(progress: number, power: number) {
  'worklet';
  // Fast at first, then slower, and more so with a higher power: halfway with power 3 gives 1 -
  // 0.5 ** 3 = 0.875.
  return 1 - (1 - progress) ** power;
}

function IntroLetter({
  letter,
  index,
  time,
  size,
  color,
}: Layer & { letter: string; index: number; color: string }) {
  const risen = useAnimatedStyle(() => {
    // Each letter starts 0.07 after the one before: index 2 runs from 0.18 to 0.48, which is 270
    // to 720 ms. A stretch has to end by 1 for its letter to arrive fully; index 9 ends at 0.97,
    // index 10 would end at 1.04.
    const shown = slowing(phase(time.value, 0.04 + 0.07 * index, 0.34 + 0.07 * index), 3);
    return { opacity: shown, transform: [{ translateY: (1 - shown) * size * 0.35 }] };
  });
  return (
    <Animated.View style={[styles.layer, risen]}>
      <MorvaneDrawing size={size} width={MORVANE_WORDMARK_WIDTH}>
        <Path d={letter} fill={color} fillRule="evenodd" />
      </MorvaneDrawing>
    </Animated.View>
  );
}

function IntroSymbol({ time, size, color }: Layer & { color: string }) {
  // Half a sine wave: nothing at 0.66, brightest (0.95) at 0.83 and nothing again at 1. It begins
  // when the turn, which ends at 0.72, has all but settled.
  const flash = useAnimatedStyle(() => ({
    opacity: Math.sin(Math.PI * phase(time.value, 0.66, 1)) * 0.95,
  }));
  const turned = useAnimatedStyle(() => {
    const progress = phase(time.value, 0.3, 0.72);
    const settled = slowing(progress, 4);
    // Opacity is full after about 45% of the turn, so the symbol is solid well before it comes to
    // rest. It turns from -90 degrees to 0 while growing from 0.55 to its full size.
    return {
      opacity: Math.min(1, 2.2 * progress),
      transform: [{ rotate: `${(1 - settled) * -90}deg` }, { scale: 0.55 + 0.45 * settled }],
    };
  });
  const left = (MORVANE_SYMBOL_OFFSET * size) / MORVANE_MARK_SIZE;
  return (
    <View style={[styles.layer, { left, width: size, height: size }]}>
      <Animated.View style={[styles.layer, flash]}>
        <Glint size={size} />
      </Animated.View>
      <Animated.View style={[styles.layer, turned]}>
        <MorvaneDrawing size={size} width={MORVANE_MARK_SIZE}>
          <SymbolShapes color={color} tone="color" />
        </MorvaneDrawing>
      </Animated.View>
    </View>
  );
}

/** Lies under the symbol and shines through the gaps between its squares. */
function Glint({ size }: { size: number }) {
  // Gradients are looked up by id, and in a browser ids count for the whole page, so each glint
  // needs its own.
  const paint = useId();
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100" aria-hidden>
      <LinearGradient id={paint} x1="0" y1="0" x2="1" y2="1">
        {colors.prism.map((color, index) => (
          <Stop key={color} offset={index / 3} stopColor={color} />
        ))}
      </LinearGradient>
      <Path d="M50 36l14 14-14 14-14-14z" fill={`url(#${paint})`} />
    </Svg>
  );
}

function IntroLine({ time, size, width }: Layer & { width: number }) {
  const drawn = useAnimatedStyle(() => {
    // The line scales from its middle, so it grows to both sides. It is brightest (0.9) at a fifth
    // of its progress and stays at 0.75.
    const progress = slowing(phase(time.value, 0.55, 1), 3);
    return {
      opacity: interpolate(progress, [0, 0.2, 1], [0, 0.9, 0.75]),
      transform: [{ scaleX: progress }],
    };
  });
  return (
    <Animated.View style={[styles.layer, { left: 0.2 * width, top: size + 12 }, drawn]}>
      <PrismBar width={0.6 * width} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // Latin letters keep their order in every language.
  box: { direction: 'ltr' },
  layer: { position: 'absolute', left: 0, top: 0 },
});
