import { View } from 'react-native';
import { ROW_MAX_SCALE } from './font-caps';
import { styles } from './styles';
import { Text } from './Text';
import { colors, size } from './theme';
import type { Words } from './verbatim';

interface RowTextsProps {
  title: Words;
  subtitle?: Words;
  color?: string;
  /** The most lines that either may take. */
  lines?: number;
  /** The width that they ask for; they grow and shrink from it. */
  width?: number;
}

/** The title and subtitle of a list row. They take whatever width the rest of the row leaves. */
export const RowTexts = ({ title, subtitle, color = colors.text, lines, width = 0 }: RowTextsProps) => (
  <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: width, minWidth: 0 }}>
    <Text numberOfLines={lines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={[styles.rowTitle, { color }]}>
      {title}
    </Text>
    {subtitle ? (
      <Text
        numberOfLines={lines}
        maxFontSizeMultiplier={ROW_MAX_SCALE}
        style={{ fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 1 }}
      >
        {subtitle}
      </Text>
    ) : null}
  </View>
);
