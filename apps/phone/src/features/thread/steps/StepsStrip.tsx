/*
 * Sums up a group of steps in one pressable line: how many there are, how many failed, and whether
 * any was stopped. Each part is worked out once and then used twice, joined by commas in the label
 * for screen readers and by dots on the screen. The strip keeps no state: the parent holds `open`
 * and changes it in onToggle.
 */
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOwnDigits } from '#/i18n/digits';
import { tr, trn } from '#/i18n/lookup';
import { hasFailed } from './group-rows';

interface StepsStripProps {
  calls: ToolStep[];
  open: boolean;
  onToggle: () => void;
}

/** The one line under which the steps of a finished run lie folded. */
export function StepsStrip({ calls, open, onToggle }: StepsStripProps) {
  const count = trn(calls.length, 'one:{n} step|other:{n} steps');
  // Stopped steps aren't counted, as hasFailed leaves them out. Five steps with one failed and one
  // stopped read "5 steps · 1 failed · stopped" in English.
  const failures = calls.filter(hasFailed).length;
  // False when nothing failed, so that the filter drops it from the label and no "0 failed" is
  // shown.
  const failed = failures > 0 && `${inOwnDigits(String(failures))} ${tr('failed')}`;
  // A bare word without a number, however many were stopped.
  const stopped = calls.some((call) => call.stopped) && tr('stopped');
  return (
    <Animated.View entering={fade(DURATION.base)} style={styles.place}>
      <Target
        label={verbatim([count, failed, stopped].filter(Boolean).join(', '))}
        hint={open ? 'Hides the steps' : 'Shows the steps'}
        expanded={open}
        hitSlop={{ top: 6, bottom: 6, left: 16, right: 16 }}
        onPress={() => {
          // Only the press is felt as a haptic. onActivate toggles without one.
          tap();
          onToggle();
        }}
        onActivate={onToggle}
        style={({ pressed }) => [styles.strip, pressed && { opacity: 0.6 }]}
      >
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.text}>
          {verbatim(count)}
          {failed ? <Text style={{ color: colors.dangerText }}>{verbatim(` · ${failed}`)}</Text> : null}
          {stopped ? verbatim(` · ${stopped}`) : null}
        </Text>
        <TurningChevron open={open} size={12} />
      </Target>
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    place: { flexDirection: 'row' },
    strip: {
      flexDirection: 'row',
      flexShrink: 1,
      alignItems: 'center',
      gap: space(1.5),
      // As high as the row that it takes the place of.
      minHeight: height.md,
      borderRadius: radius.xs,
    },
    text: { ...type.small, flexShrink: 1, fontWeight: weight.medium },
  }),
);
