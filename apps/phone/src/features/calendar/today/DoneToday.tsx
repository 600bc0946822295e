import type { Todo } from '@ruvo/protocol/time/todos';
import { type ReactElement, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, height, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOwnDigits } from '#/i18n/digits';
import { TodoCard } from './TodoCard';

interface DoneTodayProps {
  todos: readonly Todo[];
  /**
   * The list is mapped without adding keys, so the element returned here has to carry its own.
   */
  row: (todo: Todo) => ReactElement;
}

/** What was done today, for those who want to look back. */
export function DoneToday({ todos, row }: DoneTodayProps) {
  // Starts closed, and the rows aren't drawn until it opens.
  const [isOpen, setOpen] = useState(false);
  // Has to come after useState, as hooks must run in the same order on each drawing. The open
  // state outlives an empty list while the component stays mounted.
  if (todos.length === 0) return null;
  // The count is written twice: the spoken label has a comma and plain digits, as in "Done today,
  // 3", while the visible heading has a dot and the digits of the user's language.
  return (
    <>
      <Press
        haptic={false}
        scale={0.99}
        expanded={isOpen}
        accessibilityLabel={verbatim(`${textOf('Done today')}, ${todos.length}`)}
        onPress={() => setOpen(!isOpen)}
        style={styles.head}
      >
        <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
          {verbatim(`${textOf('Done today')} · ${inOwnDigits(String(todos.length))}`)}
        </Text>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color={colors.textDim} />
      </Press>
      {isOpen ? <TodoCard>{todos.map((todo) => row(todo))}</TodoCard> : null}
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    head: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      minHeight: height.lg,
      marginTop: space(5),
      paddingHorizontal: space(4),
    },
    title: { fontSize: size.label, fontWeight: weight.medium, color: colors.textDim },
  }),
);
