import { dayKey } from '@ruvo/client/time/days';
import { type TodaySections, todaySections } from '@ruvo/client/time/todo-sections';
import type { Todo } from '@ruvo/protocol/time/todos';
import { type ReactNode, useCallback, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Refresh } from '#/design/status/Refresh';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { ScrollView } from '#/design/surfaces/scrolling';
import { colors, space } from '#/design/theme';
import { useSeen } from '#/features/approvals/useSeen';
import { useToday } from '#/features/calendar/shown-day';
import { todos } from '#/features/time/todos';
import { useLingering } from '#/features/time/useLingering';
import { useDraftText } from '#/state/outbox/drafts';
import { useGivenBack } from '#/state/records/kept-changes';
import { AddTodo } from './AddTodo';
import { TODO_LINE, takeBack } from './add-todo';
import { DoneToday } from './DoneToday';
import { PlanRow } from './PlanRow';
import { ReorderList } from './ReorderList';
import { TodoCard } from './TodoCard';
import { TodoRow } from './TodoRow';
import { setToday } from './today-state';
import { checkTodo, openTodoMenu } from './todo-actions';

const HEADINGS = { overdue: 'Overdue', today: 'Today', ruvo: 'Ruvo is working on', anytime: 'Anytime' };
const OPEN = ['overdue', 'today', 'ruvo', 'anytime'] as const;

interface TodayListProps {
  /** Shows an event in the calendar. */
  onOpenEvent?: (id: string) => void;
}

/** The todos of the day. */
export function TodayList({ onOpenEvent }: TodayListProps) {
  const isLoaded = todos.use((state) => state.isLoaded);
  const hasFailed = todos.use(({ failure }) => failure !== null);
  const { sections, linger } = useSections();
  useReturning();
  // The store outlives the screen, and a row left aside would still count as aside on the next
  // visit.
  useEffect(() => () => setToday({ aside: null }), []);

  const check = useCallback(
    (todo: Todo) => {
      linger(todos.firstId(todo.id));
      checkTodo(todo);
    },
    [linger],
  );
  const idsIn = (section: Todo[]) => section.map(({ id }) => todos.firstId(id)).join();
  const press = useSeen(Object.values(sections).map(idsIn).join(';'));
  const row = useCallback(
    (todo: Todo, grip?: ReactNode) => (
      <TodoRow
        key={todos.firstId(todo.id)}
        t={todo}
        press={press}
        onCheck={check}
        onMenu={openTodoMenu}
        onOpenEvent={onOpenEvent}
        grip={grip}
      />
    ),
    [press, check, onOpenEvent],
  );
  const shown = OPEN.filter((name) => sections[name].length > 0);
  return (
    <ScrollView
      keyboardDismissMode="on-drag"
      refreshControl={<Refresh onRefresh={todos.reload} />}
      contentContainerStyle={styles.list}
    >
      <AddTodo />
      <PlanRow />
      {shown.map((name) => (
        <View key={name}>
          <SectionTitle color={name === 'overdue' ? colors.dangerText : undefined}>
            {HEADINGS[name]}
          </SectionTitle>
          <TodoCard>
            {name === 'ruvo' ? (
              sections.ruvo.map((todo) => row(todo))
            ) : (
              <ReorderList items={sections[name]} render={row} />
            )}
          </TodoCard>
        </View>
      ))}
      {shown.length === 0 && (isLoaded || !hasFailed) ? (
        <View style={styles.padded}>{isLoaded ? <NothingToDo /> : <SkeletonRows />}</View>
      ) : null}
      <DoneToday todos={sections.done} row={row} />
    </ScrollView>
  );
}

const NothingToDo = () => (
  <Empty
    icon="checkmark-done-outline"
    title="Nothing on today"
    body="Add a todo above, or ask Ruvo to plan your day."
  />
);

function useSections(): { sections: TodaySections; linger: (id: string) => void } {
  const { rows } = todos.use((state) => state);
  const today = dayKey(useToday());
  const { isLingering, linger } = useLingering();
  const sections = useMemo(() => {
    const drawn = [...rows.values()].map((todo) =>
      isLingering(todos.firstId(todo.id)) ? { ...todo, doneAt: null } : todo,
    );
    const actual = (section: Todo[]) => section.map((todo) => rows.get(todo.id) ?? todo);
    const { overdue, today: due, ruvo, anytime, done } = todaySections(drawn, today);
    return {
      overdue: actual(overdue),
      today: actual(due),
      ruvo: actual(ruvo),
      anytime: actual(anytime),
      done,
    };
  }, [rows, today, isLingering]);
  return { sections, linger };
}

/** Brings a todo that the server has refused back to the line in which it was written, once that is free. */
function useReturning() {
  const isFree = useDraftText(TODO_LINE) === '';
  const refused = useGivenBack().find(
    ({ of, wish }) => of === 'todos' && !('line' in wish || 'isStep' in wish),
  );
  useEffect(() => {
    if (isFree && refused) takeBack(refused);
  }, [isFree, refused]);
}

const styles = StyleSheet.create({
  list: { paddingTop: space(2), paddingHorizontal: space(4), paddingBottom: space(16) },
  padded: { paddingTop: space(4) },
});
