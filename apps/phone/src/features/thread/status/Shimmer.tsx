/*
 * Shows one line of text and lets a lighter band sweep over it. The text is laid out first, its
 * measured width is stored, and only then does the band appear, as its path depends on that width.
 * A new text fades in for the old one and starts the same sequence again. With reduced motion, the
 * band is left out and the text stays.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { over } from '#/design/color';
import { motion, REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface ShimmerProps {
  text: Words;
  testID?: string;
}

/** What is going on, in a line that a band of light runs over. Without a text it only keeps the line free. */
export const Shimmer = memo(function Shimmer({ text, testID }: ShimmerProps) {
  const shown = textOf(text);
  // The width is stored with the text it was measured for.
  const [measured, setMeasured] = useState({ shown, width: 0 });
  // A new text makes the old width count as 0 in the very same render, so no band of the wrong
  // length runs over it while its layout is pending.
  const width = measured.shown === shown ? measured.width : 0;
  return (
    <View testID={testID} style={styles.line}>
      <Live>
        {shown ? (
          <Animated.View
            key={shown}
            entering={motion(FadeIn.duration(220))}
            exiting={motion(FadeOut.duration(160))}
            onLayout={({ nativeEvent: { layout } }) => {
              // Rounded up, so that the band's copy of the text isn't cut short by a fraction:
              // 83.2 gives 84.
              const next = Math.ceil(layout.width);
              // The width is part of the band's key, so each stored change restarts the sweep. A
              // wobble from 84 to 85 is ignored, while 86 is taken.
              if (Math.abs(next - width) > 1) setMeasured({ shown, width: next });
            }}
            style={styles.place}
          >
            <Text numberOfLines={1} style={styles.text}>
              {text}
            </Text>
          </Animated.View>
        ) : null}
      </Live>
      {width > 0 && !REDUCED_MOTION ? <Band key={`${width} ${shown}`} text={text} width={width} /> : null}
    </View>
  );
});

const HALF = 32;

/**
 * A window that runs over the text, in two halves of growing light. Each shows the text again, which runs against the window
 * and so stands still.
 */
function Band({ text, width }: { text: Words; width: number }) {
  // Pausing spares work on a screen that isn't in front, and the sweep goes on from where it
  // stopped.
  const animationPlayState = useScreenFocused() ? 'running' : 'paused';
  // Band and text copies must share duration and linear timing, or their movements would no longer
  // cancel out.
  const moving = (from: number, to: number) =>
    ({
      animationName: { from: { transform: [{ translateX: from }] }, to: { transform: [{ translateX: to }] } },
      animationDuration: 2200,
      animationTimingFunction: 'linear',
      animationIterationCount: 'infinite',
      animationPlayState,
    }) as const;
  // For a width of 100, end is 164: the band goes from -64 to 164. In the second half, which sits
  // 32 further right, the text goes from 32 to -196. The sums are -64 + 32 + 32 = 0 and 164 + 32 -
  // 196 = 0, so it stays in place. The last 64 of the way lie beyond the text and make a short
  // pause.
  const end = width + 2 * HALF;
  return (
    <View aria-hidden style={[styles.over, { width }]}>
      <Animated.View style={[styles.band, moving(-2 * HALF, end)]}>
        {[over(colors.text, colors.textDim, 0.55), colors.text].map((color, half) => (
          <View key={color} style={styles.half}>
            <Animated.View style={[{ width }, moving((2 - half) * HALF, -end - half * HALF)]}>
              <Text numberOfLines={1} style={[styles.text, { color }]}>
                {text}
              </Text>
            </Animated.View>
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

/**
 * The text's box hugs its content instead of filling the line, which is what makes its measured
 * width usable for the band.
 */
const styles = themed(() =>
  StyleSheet.create({
    line: { minHeight: 20, justifyContent: 'center', overflow: 'hidden' },
    place: { alignSelf: 'flex-start', maxWidth: '100%' },
    text: { ...type.small, fontWeight: weight.medium },
    // The light runs from left to right in every language.
    over: {
      position: 'absolute',
      start: 0,
      overflow: 'hidden',
      pointerEvents: 'none',
      direction: 'ltr',
    },
    band: { width: 2 * HALF, flexDirection: 'row' },
    half: { width: HALF, overflow: 'hidden' },
  }),
);
