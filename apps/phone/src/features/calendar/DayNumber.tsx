/*
 * Draws the number of one day, centred in a place of fixed height, with a filled disc behind it
 * for today.
 */
import { fmtDayNum } from '@ruvo/client/time/time-formats';
import { StyleSheet, View } from 'react-native';
import { OWN_COLORS } from '#/design/styles';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface DayNumberProps {
  day: number;
  /** Then it stands on a disc. */
  isToday: boolean;
  isStrong?: boolean;
  isFaint?: boolean;
}

/**
 * The later style wins. A day that is both faint and today takes the colour of today, which is
 * meant for the disc, and not the faint one.
 */
export const DayNumber = ({ day, isToday, isStrong, isFaint }: DayNumberProps) => (
  <View style={[styles.place, isToday && styles.disc]}>
    <Text
      maxFontSizeMultiplier={TITLE_MAX_SCALE}
      style={[
        styles.number,
        isStrong && styles.strong,
        isFaint && { color: colors.textFaint },
        isToday && styles.today,
      ]}
    >
      {verbatim(fmtDayNum(day))}
    </Text>
  </View>
);

/**
 * Half of it is the disc's radius: 14 for 28 gives a circle. As the width is only a minimum, a
 * wider number stretches the disc sideways while its height stays.
 */
const SIZE = 28;

const styles = themed(() =>
  StyleSheet.create({
    place: { minWidth: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
    disc: { borderRadius: SIZE / 2, backgroundColor: colors.accent, ...OWN_COLORS },
    number: { fontSize: size.read, lineHeight: 20, color: colors.text, fontVariant: ['tabular-nums'] },
    strong: { fontWeight: weight.semibold },
    today: { color: colors.accentText, fontWeight: weight.semibold },
  }),
);
