/*
 * Draws the steps of a setup as a list under an animated bar. One number drives it all: rows
 * before `step` get a check mark, the row at `step` a larger accented dot, and later rows a small
 * dot and faint text. To assistive technology the whole card is a single progress bar, labelled
 * with the current step.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { CheckMark } from '#/design/icons/CheckMark';
import { DURATION, easeOut } from '#/design/motion/motion';
import { Stagger } from '#/design/motion/Stagger';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr } from '#/i18n/lookup';
import { SETUP_STEPS } from './setup-view';

/**
 * `step` runs from 0 to COUNT, one more value than there are rows. At COUNT all rows are checked
 * and the bar is full, and the label is clamped to the last row, since no text exists at that
 * index.
 */
const COUNT = SETUP_STEPS.length;

/** How far a start has come; `step` steps are done. */
export const SetupSteps = ({ step }: { step: number }) => (
  <Card>
    <View
      accessible
      role="progressbar"
      aria-label={tr(SETUP_STEPS[Math.min(step, COUNT - 1)])}
      aria-valuemin={0}
      aria-valuemax={COUNT}
      aria-valuenow={step}
      style={styles.steps}
    >
      <Progress share={step === COUNT ? 1 : Math.max(0.08, (step + 0.5) / COUNT)} />
      {SETUP_STEPS.map((text, index) => (
        <Stagger key={text} i={index} style={styles.step}>
          <View style={styles.mark}>
            {index < step ? <CheckMark /> : <View style={[styles.dot, index === step && styles.current]} />}
          </View>
          <Text style={[type.body, index > step && { color: colors.textFaint }]}>{text}</Text>
        </Stagger>
      ))}
    </View>
  </Card>
);

/**
 * Takes a share from 0 to 1. The caller counts the current step as half done: with 4 steps, step 1
 * gives (1 + 0.5) / 4 = 0.375, a bar of 37.5%. The floor of 0.08 matters only from 7 steps on,
 * where 0.5 / 7 is about 0.071.
 */
function Progress({ share }: { share: number }) {
  // Starts at the same floor, so the bar has some length at first and grows from there.
  const filled = useSharedValue(0.08);
  useEffect(() => {
    // A new share that comes during an animation starts from the width reached so far, so the bar
    // doesn't jump.
    filled.value = withTiming(share, { duration: DURATION.hero, easing: easeOut });
  }, [filled, share]);
  const width = useAnimatedStyle(() => ({ width: `${100 * filled.value}%` }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.bar, width]} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    steps: { gap: space(3), paddingVertical: space(1) },
    step: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    mark: { width: 16, height: 16, alignItems: 'center', justifyContent: 'center' },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.borderStrong },
    current: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.accent },
    track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: colors.hover },
    bar: { height: 4, borderRadius: 2, backgroundColor: colors.accent },
  }),
);
