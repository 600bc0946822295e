import { View } from 'react-native';
import { styles } from '#/design/styles';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import type { Words } from '#/design/text/verbatim';
import { colors, size } from '#/design/theme';

interface RowTextsProps {
  title: Words;
  subtitle?: Words;
  color?: string;
  /** The most lines that either may take; more when they are enlarged. */
  lines?: number;
  /** The width that they ask for before they grow or shrink. */
  width?: number;
}

/** The title and subtitle of a list row. They take whatever width the rest of the row leaves. */
export function RowTexts({ title, subtitle, color = colors.text, lines, width = 0 }: RowTextsProps) {
  const mostLines = useMostLines(lines);
  return (
    <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: width, minWidth: 0 }}>
      <Text
        numberOfLines={mostLines}
        maxFontSizeMultiplier={ROW_MAX_SCALE}
        style={[styles.rowTitle, { color }]}
      >
        {title}
      </Text>
      {subtitle ? (
        <Text
          numberOfLines={mostLines}
          maxFontSizeMultiplier={ROW_MAX_SCALE}
          style={{ fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 1 }}
        >
          {subtitle}
        </Text>
      ) : null}
    </View>
  );
}
