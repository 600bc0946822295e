import type { Todo } from '@ruvo/protocol/time/todos';
import { memo, type ReactElement, type ReactNode, useCallback, useRef } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { tellFailure } from '#/features/time/tell-failure';
import { reorderTodo, todos } from '#/features/time/todos';
import { Grip } from './Grip';
import { type Reorder, useReorder, useRowDrag } from './useReorder';

interface ReorderListProps {
  items: readonly Todo[];
  render: (todo: Todo, grip: ReactNode) => ReactElement;
}

/** Rows that can be put in another order by their grips. */
export function ReorderList({ items, render }: ReorderListProps) {
  // A row stays the same while the server gives its todo an id.
  const reorder = useReorder(items.map(({ id }) => todos.firstId(id)));
  // The move function is made once and would otherwise see only the items of the first drawing.
  const latest = useRef(items);
  latest.current = items;
  const move = useCallback((todo: Todo, to: number) => {
    const items = latest.current;
    // The target index counts places in the list without the moved row. In A, B, C, moving A to 1
    // leaves B, C and puts A between them.
    const rest = items.filter((other) => other !== todo);
    // Drops moves past either end, such as a step up from the first row, which asks for -1, and
    // moves to the row's own place.
    if (to < 0 || to > rest.length || items[to] === todo) return;
    tap();
    // At the ends of the list the missing neighbour is null.
    reorderTodo(todo, rest[to - 1] ?? null, rest[to] ?? null).catch(tellFailure);
  }, []);

  return items.map((todo, index) => (
    <ReorderRow
      key={todos.firstId(todo.id)}
      todo={todo}
      index={index}
      count={items.length}
      reorder={reorder}
      onMove={move}
      render={render}
    />
  ));
}

interface ReorderRowProps extends Pick<ReorderListProps, 'render'> {
  todo: Todo;
  index: number;
  count: number;
  reorder: Reorder;
  onMove: (todo: Todo, to: number) => void;
}

/**
 * The memo spares rows whose props are unchanged; this is why onMove has to stay the same function
 * between drawings.
 */
const ReorderRow = memo(({ todo, index, count, reorder, onMove, render }: ReorderRowProps) => {
  const { gesture, motion } = useRowDrag(reorder, index, (to) => onMove(todo, to));
  // A single row has nowhere to go, so it gets no grip.
  const grip =
    count > 1 ? (
      <Grip
        gesture={gesture}
        title={todo.title}
        place={index + 1}
        count={count}
        onStep={(step) => onMove(todo, index + step)}
      />
    ) : null;
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => reorder.measure(todos.firstId(todo.id), nativeEvent.layout.height)}
      style={[styles.row, motion]}
    >
      {render(todo, grip)}
    </Animated.View>
  );
});

const styles = themed(() => StyleSheet.create({ row: { backgroundColor: colors.surface } }));
