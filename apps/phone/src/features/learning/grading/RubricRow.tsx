/*
 * Draws the rows of the rubric list: one with a checkbox for an item that can be ticked, and a
 * plain one for an adjustment, which can't be pressed. No row keeps state; whether it is checked
 * comes from AnswerView, which also hears the press. Both kinds share the row style and Points, so
 * their numbers look alike.
 */
import type { Adjustment, RubricItem } from '@ruvo/protocol/learning/grading-records';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { signed } from './grading-rules';

interface RubricRowProps {
  item: RubricItem;
  checked: boolean;
  /**
   * Called for an item without an id as well. AnswerView ignores that press, as there is nothing
   * to tick by.
   */
  onPress: () => void;
}

/** What takes points off an answer, or gives some. */
export function RubricRow({ item: { label, description, points, kind }, checked, onPress }: RubricRowProps) {
  // Follows the item's kind, while the number is coloured by its sign in Points. It shows only
  // when the row is checked.
  const color = kind === 'deduction' ? colors.danger : colors.success;
  return (
    <Press
      role="checkbox"
      checked={checked}
      scale={0.99}
      accessibilityLabel={speak(verbatim(label), verbatim(signed(points)), verbatim(description))}
      onPress={onPress}
      style={[styles.row, checked && { borderColor: color }]}
    >
      <View style={[styles.box, checked && { backgroundColor: color, borderColor: color }]}>
        {checked ? <Icon name="checkmark" size={14} color="#FFFFFF" /> : null}
      </View>
      <View style={styles.texts}>
        <Text style={type.ui}>{verbatim(label)}</Text>
        {description ? <Text style={type.small}>{verbatim(description)}</Text> : null}
      </View>
      <Points points={points} />
    </Press>
  );
}

/** A change that somebody made by hand. */
export const AdjustmentRow = ({ adjustment: { reason, points } }: { adjustment: Adjustment }) => (
  <View style={styles.row}>
    <Icon name="pin-outline" size={18} color={colors.textDim} />
    <Text style={[type.ui, styles.texts]}>{verbatim(reason)}</Text>
    <Points points={points} />
  </View>
);

/**
 * Zero isn't below zero, so it takes the success colour.
 */
const Points = ({ points }: { points: number }) => (
  <Text style={[styles.points, { color: points < 0 ? colors.dangerText : colors.successText }]}>
    {verbatim(signed(points))}
  </Text>
);

/**
 * Row and box have their border in both states, and ticking changes only colours. A border added
 * on ticking would make the row jump.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: 48,
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderWidth: 1.5,
      borderColor: colors.border,
      borderRadius: radius.field,
      backgroundColor: colors.surface,
    },
    box: {
      width: 22,
      height: 22,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1.5,
      borderColor: colors.placeholder,
      borderRadius: 7,
    },
    texts: { flex: 1 },
    points: { ...type.ui, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
  }),
);
