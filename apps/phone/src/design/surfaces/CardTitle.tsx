import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';

interface CardTitleProps {
  children: Words;
  /** Struck through. */
  isGone?: boolean;
  /** 2 where no section's title stands above the card. */
  level?: 2 | 3;
}

/** What a card is about. */
export const CardTitle = ({ children, isGone = false, level = 3 }: CardTitleProps) => (
  <Text
    role="heading"
    aria-level={level}
    numberOfLines={useMostLines(2)}
    maxFontSizeMultiplier={ROW_MAX_SCALE}
    style={[type.heading, isGone && { color: colors.textDim, textDecorationLine: 'line-through' }]}
  >
    {children}
  </Text>
);
