import type { Todo } from '@ruvo/protocol/time/todos';
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { reorderTodo } from '#/features/time/todo-edits';
import { Grip } from './Grip';
import { type Reorder, useReorder, useRowDrag } from './useReorder';

interface ReorderListProps {
  items: readonly Todo[];
  render: (todo: Todo, grip: ReactNode) => ReactElement;
}

/** Rows that can be put in another order by their grips. */
export function ReorderList({ items, render }: ReorderListProps) {
  const reorder = useReorder(items.map(({ id }) => id));

  const move = (todo: Todo, to: number) => {
    const rest = items.filter((other) => other !== todo);
    if (to < 0 || to > rest.length || items[to] === todo) return;
    tap();
    void reorderTodo(todo, rest[to - 1] ?? null, rest[to] ?? null);
  };

  return items.map((todo, index) => (
    <ReorderRow
      key={todo.id}
      todo={todo}
      index={index}
      count={items.length}
      reorder={reorder}
      onMove={(to) => move(todo, to)}
    >
      {(grip) => render(todo, grip)}
    </ReorderRow>
  ));
}

interface ReorderRowProps {
  todo: Todo;
  index: number;
  count: number;
  reorder: Reorder;
  onMove: (to: number) => void;
  children: (grip: ReactNode) => ReactElement;
}

function ReorderRow({ todo, index, count, reorder, onMove, children }: ReorderRowProps) {
  const { gesture, motion } = useRowDrag(reorder, index, onMove);
  const grip =
    count > 1 ? (
      <Grip
        gesture={gesture}
        title={todo.title}
        place={index + 1}
        count={count}
        onStep={(step) => onMove(index + step)}
      />
    ) : null;
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => reorder.measure(todo.id, nativeEvent.layout.height)}
      style={[styles.row, motion]}
    >
      {children(grip)}
    </Animated.View>
  );
}

const styles = themed(() => StyleSheet.create({ row: { backgroundColor: colors.surface } }));
