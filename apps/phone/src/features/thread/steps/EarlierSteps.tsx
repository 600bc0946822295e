/*
 * A pair of buttons for a folded list of steps: one unfolds it, the other folds it again. Neither
 * keeps any state. Each has its `expanded` value fixed, so whoever renders them has to swap one
 * for the other when the list opens or closes.
 */
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOwnDigits } from '#/i18n/digits';
import { trf } from '#/i18n/lookup';
import { TEXT_START } from './StepRow';

/** Brings the steps before the newest one into sight. */
export const EarlierSteps = ({ count, onPress }: { count: number; onPress: () => void }) => (
  <Press
    hitSlop={hitSlopFor(height.sm)}
    expanded={false}
    accessibilityLabel={verbatim(trf('Show {n} earlier steps', { n: count }))}
    onPress={onPress}
    style={styles.tile}
  >
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.count}>
      {verbatim(inOwnDigits(`+${count}`))}
    </Text>
  </Press>
);

/**
 * Its touch area grows only above and below, and `TEXT_START` from StepRow sets how far it is
 * indented.
 */
export const FewerSteps = ({ onPress }: { onPress: () => void }) => (
  <Press expanded hitSlop={{ top: space(2), bottom: space(2) }} onPress={onPress} style={styles.less}>
    <Text style={styles.lessText}>Show less</Text>
  </Press>
);

/**
 * The tile has a least width, not a fixed one: a short count such as `+3` can sit in a square,
 * while a longer one such as `+128` may widen it.
 */
const styles = themed(() =>
  StyleSheet.create({
    tile: {
      minWidth: height.sm,
      height: height.sm,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: space(2),
      borderRadius: radius.xs,
      backgroundColor: colors.hover,
    },
    count: {
      fontSize: size.caption,
      fontWeight: weight.medium,
      color: colors.text,
      fontVariant: ['tabular-nums'],
    },
    less: {
      alignSelf: 'flex-start',
      justifyContent: 'center',
      minHeight: height.sm,
      marginStart: TEXT_START,
    },
    lessText: { ...type.small, fontWeight: weight.medium },
  }),
);
