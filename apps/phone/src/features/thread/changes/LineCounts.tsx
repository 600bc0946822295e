/*
 * Draws the added and removed counts side by side, with 0 for a count that is missing. Each is
 * wrapped in left-to-right isolates, without which a right-to-left language could move the sign
 * behind its number.
 */
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** How many lines came and went. Marks keep their place before the numbers in every language. */
export const LineCounts = ({ added = 0, removed = 0 }: { added?: number; removed?: number }) => (
  <View style={styles.counts}>
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[styles.count, { color: colors.successText }]}>
      {verbatim(`\u2066+${added}\u2069`)}
    </Text>
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[styles.count, { color: colors.dangerText }]}>
      {verbatim(`\u2066−${removed}\u2069`)}
    </Text>
  </View>
);

/**
 * Tabular figures are all equally wide, so counts with as many digits take the same room.
 */
const styles = themed(() =>
  StyleSheet.create({
    counts: { flexDirection: 'row', gap: space(1.5) },
    count: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
