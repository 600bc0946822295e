/*
 * Draws a short text as a link that can be pressed. `onPress` and `testID` go through to `Target`,
 * which also gets a hit slop, since the padding above and below is only 4. A long text stays
 * within its parent's width, and enlargement stops at `CHROME_MAX_SCALE`.
 */
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, font, radius, size, weight } from '#/design/theme';

interface LinkTextProps {
  children: Words;
  onPress: () => void;
  testID?: string;
}

/** A link beside a section's title: "See all". */
export const LinkText = ({ children, ...target }: LinkTextProps) => (
  <Target
    {...target}
    role="link"
    hitSlop={hitSlopFor(26)}
    style={{ maxWidth: '100%', paddingVertical: 4, paddingStart: 8, borderRadius: radius.xs }}
  >
    <Text
      maxFontSizeMultiplier={CHROME_MAX_SCALE}
      style={{
        fontSize: size.ui,
        fontWeight: weight.medium,
        fontFamily: font.text,
        color: colors.accentStrong,
      }}
    >
      {children}
    </Text>
  </Target>
);
