/*
 * Draws a count in a pill that grows with the reader's font size up to a cap. The digits shown
 * stop at "99+", while the spoken label keeps the exact number: 150 is read as 150.
 */
import { Platform, StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, size, weight } from '#/design/theme';
import { inOwnDigits } from '#/i18n/digits';

/** A small count of new things. Zero shows nothing. */
export function Badge({ n }: { n?: number }) {
  // Round around a single digit.
  const side = 4 + 14 * useFontScale(CHROME_MAX_SCALE);
  // Stands after the font scale hook, so that the hooks stay the same when the count falls to
  // zero.
  if (!n) return null;
  return (
    <View
      accessible
      // A browser ignores the label of anything without a role.
      role={Platform.OS === 'web' ? 'img' : undefined}
      aria-label={`${n} ${textOf('New').toLocaleLowerCase()}`}
      style={[styles.badge, { minWidth: side, backgroundColor: colors.dangerStrong }]}
    >
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.count}>
        {verbatim(inOwnDigits(n > 99 ? '99+' : String(n)))}
      </Text>
    </View>
  );
}

/**
 * At a font scale of 1, line height 14 plus padding 2 above and below gives 18, equal to
 * `minWidth`.
 */
const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 2,
    paddingHorizontal: 5,
    borderRadius: radius.full,
  },
  count: {
    fontSize: size.caption,
    lineHeight: 14,
    fontWeight: weight.bold,
    color: '#fff',
    fontVariant: ['tabular-nums'],
  },
});
