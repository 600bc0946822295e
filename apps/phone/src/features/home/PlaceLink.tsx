/*
 * A text link with a chevron that leaves it to the caller where it leads. The touch area is worked
 * out from height.sm, the same value that gives the row its least height, so the two have to
 * change together.
 */
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Glyph } from '#/design/icons/Glyph';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { colors, height, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface PlaceLinkProps {
  title: string;
  onPress: () => void;
}

/** Leads from a part of the home screen to where there is more of it. */
export const PlaceLink = ({ title, onPress }: PlaceLinkProps) => (
  <Press
    role="link"
    accessibilityLabel={title}
    hitSlop={hitSlopFor(height.sm)}
    onPress={onPress}
    style={styles.link}
  >
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.text}>
      {title}
    </Text>
    <Glyph name="chevron" size={12} color={colors.accentStrong} stroke={2.2} />
  </Press>
);

/**
 * A least height, not a fixed one: the row can grow with enlarged text, which CHROME_MAX_SCALE
 * keeps within bounds.
 */
const styles = themed(() =>
  StyleSheet.create({
    link: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: height.sm },
    text: { fontSize: size.label, fontWeight: weight.semibold, color: colors.accentStrong },
  }),
);
