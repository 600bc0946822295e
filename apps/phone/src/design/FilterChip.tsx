/*
 * Draws chips that can be selected, and a row that scrolls them sideways. The two share `REACH`: a
 * chip takes touches that far beyond its edge, and the row makes room for it.
 */
import type { PropsWithChildren } from 'react';
import { ScrollView, type StyleProp, type ViewStyle } from 'react-native';
import { CHROME_MAX_SCALE } from './font-caps';
import { Icon, type IconName } from './Icon';
import { Press } from './Press';
import { styles } from './styles';
import { Text } from './Text';
import { colors, height, space } from './theme';
import { hitSlopFor } from './touch-area';
import { verbatim, type Words } from './verbatim';

interface FilterChipProps {
  label: Words;
  selected?: boolean;
  icon?: IconName;
  /**
   * Zero shows no number, just as if no count were given.
   */
  count?: number;
  onPress?: () => void;
  testID?: string;
}

/**
 * The row pads its content by this much and takes it back with a negative margin. Were it 6, each
 * chip would have 6 more above and below to be touched, and the row would take up no more height
 * than before.
 */
const REACH = hitSlopFor(height.chip);

/**
 * What isn't named here, `onPress` and `testID`, goes on to `Press`. Its accessibility label is
 * the label alone, without the count.
 */
export function FilterChip({ label, selected = false, icon, count, ...rest }: FilterChipProps) {
  const color = selected ? colors.accentStrong : colors.text;
  return (
    <Press
      {...rest}
      selected={selected}
      hitSlop={REACH}
      accessibilityLabel={label}
      style={[styles.filterChip, selected && { backgroundColor: colors.accentSoft }]}
    >
      {icon ? <Icon name={icon} size={14} color={color} /> : null}
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[styles.chipText, { color }]}>
        {label}
      </Text>
      {count ? (
        <Text
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.chipText, { color, opacity: 0.7, fontVariant: ['tabular-nums'] }]}
        >
          {verbatim(String(count))}
        </Text>
      ) : null}
    </Press>
  );
}

/** Holds chips side by side and scrolls them. */
export const FilterRow = ({ children, style }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    // The scroller would cut off the chips' touch areas, which reach above and below them.
    style={[{ flexGrow: 0, marginVertical: -REACH }, style]}
    contentContainerStyle={{ gap: space(2), paddingHorizontal: space(4), paddingVertical: REACH }}
  >
    {children}
  </ScrollView>
);
