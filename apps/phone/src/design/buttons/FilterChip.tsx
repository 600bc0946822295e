/*
 * Provides a chip that filters a list and the sideways scrolling row that holds such chips. The
 * chip shows the selection its parent passes in and leaves presses to `Press`. Both use the same
 * reach: the chip as its touch area, the row as the space it keeps free for that area.
 */
import type { PropsWithChildren } from 'react';
import type { Role, StyleProp, ViewStyle } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { styles } from '#/design/styles';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, height, space } from '#/design/theme';
import { Press } from './Press';
import { hitSlopFor } from './touch-area';

interface FilterChipProps {
  label: Words;
  selected?: boolean;
  icon?: IconName;
  /**
   * Zero is left out of the chip, just like a missing count, though `speak` still receives it.
   */
  count?: number;
  disabled?: boolean;
  /** "checkbox" where any number of chips may be chosen. */
  role?: Role;
  onPress?: () => void;
  testID?: string;
}

/**
 * Has to be a plain number, since the row negates it. With a reach of 6, the row would gain 12 in
 * height from its padding and give 12 back through its margins, so its neighbours stay where they
 * are.
 */
const REACH = hitSlopFor(height.chip);

export function FilterChip({ label, selected = false, icon, count, ...rest }: FilterChipProps) {
  // Colours icon, label and count alike, and the border once the chip is selected.
  const color = selected ? colors.accentStrong : colors.text;
  return (
    <Press
      {...rest}
      selected={selected}
      checked={rest.role === 'checkbox' ? selected : undefined}
      hitSlop={REACH}
      accessibilityLabel={speak(label, count)}
      // The fill alone hardly tells a chosen chip from the others.
      style={[styles.filterChip, selected && { backgroundColor: colors.accentSoft, borderColor: color }]}
    >
      {icon ? <Icon name={icon} size={14} color={color} /> : null}
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        style={[styles.chipText, { color, flexShrink: 1 }]}
      >
        {label}
      </Text>
      {count ? (
        <Text
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.chipText, { color, opacity: 0.7, fontVariant: ['tabular-nums'] }]}
        >
          {verbatim(count)}
        </Text>
      ) : null}
    </Press>
  );
}

/** A row of filter chips that scrolls sideways. */
export const FilterRow = ({ children, style }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    // The scroller would cut off the chips' touch areas, which reach above and below them.
    style={[{ flexGrow: 0, marginVertical: -REACH }, style]}
    contentContainerStyle={{ gap: space(2), paddingHorizontal: space(4), paddingVertical: REACH }}
  >
    {children}
  </ScrollView>
);
