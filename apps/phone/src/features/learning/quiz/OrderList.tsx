/*
 * Shows the choices as numbered rows, each with two buttons that shift it by one place. The order
 * lives with the caller: a press hands a whole new list of ids to `onChange`, and the rows change
 * when that list comes back as `ids`. Rows are keyed by id, so a moved row stays the same element
 * and can glide to its new place, unless motion is reduced.
 */
import type { Choice } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import Animated, { LinearTransition } from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { announce } from '#/design/text/announce';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Markdown } from '#/features/rich-text/Markdown';
import { trf } from '#/i18n/lookup';
import { markLook } from './mark-look';
import { move } from './question-rules';

interface OrderListProps {
  /**
   * The order on show. `choices` just supplies the words, and an id without a choice is shown as
   * it is.
   */
  ids: readonly string[];
  choices: readonly Choice[];
  /** Null before it is judged. */
  isRight: boolean | null;
  /**
   * Takes the buttons away altogether, while the ends of the list merely disable one of them.
   */
  disabled: boolean;
  onChange: (ids: string[]) => void;
}

/**
 * The verdict is on the order as a whole, so all rows get the same mark.
 */
function markOf(isRight: boolean | null) {
  if (isRight === null) return 'none';
  return isRight ? 'right' : 'wrong';
}

/** Rows that are put in order. */
export function OrderList({ ids, choices, isRight, disabled, onChange }: OrderListProps) {
  // Both places count from 0, and the spoken one from 1: moving the third of four rows up is
  // put(2, 1) and says "2 of 4". There is no check of the range here; the disabled buttons on the
  // first and last row keep `next` inside the list.
  function put(place: number, next: number) {
    onChange(move(ids, place, next));
    announce(verbatim(trf('{position} of {total}', { position: next + 1, total: ids.length })));
  }
  return (
    <View role="list" style={styles.list}>
      {ids.map((id, place) => (
        <Animated.View
          key={id}
          role="listitem"
          layout={REDUCED_MOTION ? undefined : LinearTransition.duration(200)}
          style={[styles.row, markLook(markOf(isRight))]}
        >
          <View style={styles.number}>
            <Text maxFontSizeMultiplier={1} style={styles.digit}>
              {verbatim(place + 1)}
            </Text>
          </View>
          <View style={styles.text}>
            <Markdown text={choices.find((choice) => choice.id === id)?.md ?? id} tight />
          </View>
          <View style={styles.moves}>
            {disabled ? null : (
              <>
                <IconButton
                  icon="chevron-up"
                  label="Move up"
                  size={height.md}
                  disabled={place === 0}
                  onPress={() => put(place, place - 1)}
                />
                <IconButton
                  icon="chevron-down"
                  label="Move down"
                  size={height.md}
                  disabled={place === ids.length - 1}
                  onPress={() => put(place, place + 1)}
                />
              </>
            )}
          </View>
        </Animated.View>
      ))}
    </View>
  );
}

/**
 * The digit doesn't grow with the system's font size, since its circle is fixed at 26. The room
 * for the moves is two buttons wide plus the gap between them.
 */
const styles = themed(() =>
  StyleSheet.create({
    list: { gap: space(2) },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: 52,
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderWidth: 1.5,
      borderRadius: radius.field,
    },
    number: {
      width: 26,
      height: 26,
      borderRadius: 13,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.hover,
    },
    digit: { fontSize: size.label, fontWeight: weight.semibold, color: colors.textDim },
    text: { flex: 1 },
    // It keeps its room: nothing moves when the verdict comes.
    moves: { flexDirection: 'row', gap: space(2), width: 2 * height.md + space(2), height: height.md },
  }),
);
