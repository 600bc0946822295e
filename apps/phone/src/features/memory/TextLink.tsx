/*
 * Draws a title as accented text to press. The title is also the accessibility label, and hitSlop
 * widens the touch area by 12 on each side.
 */
import { Press } from '#/design/buttons/Press';
import { Text } from '#/design/text/Text';
import { colors, size, weight } from '#/design/theme';

interface TextLinkProps {
  title: string;
  onPress: () => void;
}

/** Stands beside a section's title. */
export const TextLink = ({ title, onPress }: TextLinkProps) => (
  <Press accessibilityLabel={title} hitSlop={12} onPress={onPress}>
    <Text style={{ fontSize: size.label, fontWeight: weight.medium, color: colors.accentStrong }}>
      {title}
    </Text>
  </Press>
);
