import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import type { Words } from '#/design/text/verbatim';
import { type } from '#/design/theme';

/** What a card is about. */
export const CardTitle = ({ children }: { children: Words }) => (
  <Text
    role="heading"
    aria-level={3}
    numberOfLines={useMostLines(2)}
    maxFontSizeMultiplier={ROW_MAX_SCALE}
    style={type.heading}
  >
    {children}
  </Text>
);
