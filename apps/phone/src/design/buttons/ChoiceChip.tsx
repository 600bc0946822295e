/*
 * Draws one radio option as a pill and reports presses to its parent, which holds the choice.
 * `Chips` makes a row of these from its options.
 */
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height } from '#/design/theme';
import { Press } from './Press';
import { hitSlopFor } from './touch-area';

interface ChoiceChipProps {
  label: Words;
  /**
   * Sets both the look and the state that a screen reader hears, so the two agree.
   */
  isOn: boolean;
  /**
   * Runs on a press of the chosen chip too.
   */
  onPress: () => void;
}

/** One of several of which one is chosen. They belong in a group with the role "radiogroup". */
export const ChoiceChip = ({ label, isOn, onPress }: ChoiceChipProps) => (
  <Press
    role="radio"
    selected={isOn}
    hitSlop={hitSlopFor(height.chip)}
    accessibilityLabel={label}
    onPress={onPress}
    style={[kit.filterChip, isOn && { backgroundColor: colors.accentSoft, borderColor: colors.accentStrong }]}
  >
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={CHROME_MAX_SCALE}
      style={[kit.chipText, { flexShrink: 1 }, isOn && { color: colors.accentStrong }]}
    >
      {label}
    </Text>
  </Press>
);
