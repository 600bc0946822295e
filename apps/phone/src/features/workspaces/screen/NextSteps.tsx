import type { WorkspaceDetail, WorkspaceTodo } from '@ruvo/client/account/workspace-types';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { TextInput } from '#/design/fields/TextInput';
import { Icon } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, height, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useSeen } from '#/features/approvals/useSeen';
import { doOrTell } from '#/features/shared/do-or-tell';
import { addTodo, type NewTodo, todoById, todos, updateTodo } from '#/features/time/todos';
import { useLingering } from '#/features/time/useLingering';
import { stepKey } from '#/features/workspaces/state/workspaces';
import { trn } from '#/i18n/lookup';
import { forget, useGivenBack } from '#/state/records/kept-changes';
import { useWritten } from '#/state/records/useWritten';
import { nextSteps } from './next-steps';

/**
 * Limits the field while typing, and is applied once more when a step is added, since restored
 * text does not come from typing.
 */
const STEP_MAX = 500;

/** The workspace's todos. */
export function NextSteps({ workspace }: { workspace: WorkspaceDetail }) {
  const { id, todoListId } = workspace;
  const [showsDone, setShowsDone] = useState(false);
  const known = todos.use(({ rows }) => rows);
  const steps = useMemo(() => nextSteps(workspace, known), [workspace, known]);
  const { isLingering, linger } = useLingering();
  // The same test splits the steps both ways below, so each is in exactly one of the two lists.
  // Lingering is looked up by firstId, the id that it was recorded under.
  const isOpen = ({ id, done }: WorkspaceTodo) => !done || isLingering(todos.firstId(id));
  const open = steps.filter(isOpen);
  const done = steps.filter((step) => !isOpen(step));
  const idsIn = (steps: WorkspaceTodo[]) => steps.map(({ id }) => todos.firstId(id)).join();
  // Sums up what is on screen and in which order. Open steps a and b with c done give "a,b;c";
  // once a has moved to the done ones it is "b;a,c". Presses go through the function that comes
  // back.
  const press = useSeen([open, done].map(idsIn).join(';'));
  const row = (step: WorkspaceTodo) => {
    const id = todos.firstId(step.id);
    const toggle = () => {
      // Comes before the change, so that the step is already lingering when its done flag turns
      // and does not jump out of the open list under the finger.
      linger(id);
      void doOrTell("Couldn't save", () => tick(step));
    };
    return <Step key={id} step={step} onPress={() => press(toggle)} />;
  };
  return (
    <>
      <SectionTitle>Next up</SectionTitle>
      <Card style={styles.card}>
        {open.map(row)}
        {todoListId ? <NewStep workspaceId={id} listId={todoListId} /> : null}
        {done.length > 0 ? (
          <Press
            scale={0.99}
            expanded={showsDone}
            onPress={() => setShowsDone(!showsDone)}
            style={styles.row}
          >
            <View style={styles.mark}>
              <Icon name={showsDone ? 'chevron-up' : 'chevron-down'} size={16} color={colors.textDim} />
            </View>
            <Text style={styles.count}>
              {showsDone ? 'Hide done' : verbatim(trn(done.length, 'one:{n} done|other:{n} done'))}
            </Text>
          </Press>
        ) : null}
        {showsDone ? done.map(row) : null}
      </Card>
    </>
  );
}

async function tick({ id, done }: WorkspaceTodo) {
  const todo = await todoById(id);
  if (todo) await updateTodo(todo, { done: !done });
}

function Step({ step, onPress }: { step: WorkspaceTodo; onPress: () => void }) {
  const { title, done, assignee } = step;
  const isRuvos = assignee === 'ruvo';
  return (
    <Press
      role="checkbox"
      scale={0.99}
      checked={done}
      accessibilityLabel={speak(verbatim(title), isRuvos && verbatim('Ruvo'))}
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.mark}>
        <Icon
          name={done ? 'checkmark-circle' : 'ellipse-outline'}
          size={22}
          color={done ? colors.success : colors.placeholder}
        />
      </View>
      <Text style={[styles.title, done && styles.done]}>{verbatim(title)}</Text>
      {isRuvos ? <Pill tone="accent" label={verbatim('Ruvo')} /> : null}
    </Press>
  );
}

function NewStep({ workspaceId, listId }: { workspaceId: string; listId: string }) {
  const { value, change } = useWritten(stepKey(workspaceId), '');
  // Finds a step for this very list among the changes that were given back. The check for isStep
  // keeps out other kinds of change.
  const refused = useGivenBack().find(({ wish }) => 'isStep' in wish && recordOf(wish).listId === listId);
  const isFree = value === '';
  // biome-ignore lint/correctness/useExhaustiveDependencies: it comes back once there is room for it
  useEffect(() => {
    // Text that is being written is not overwritten: a refused step waits until the box is empty.
    // It is forgotten after it has been put back, so it does not return a second time, and the
    // next refused one can follow when the box is empty again.
    if (!isFree || !refused) return;
    change((refused.wish as NewTodo).title);
    void forget(refused.key);
  }, [isFree, refused]);

  // Blank input is ignored and keeps its place in the box. Otherwise the box is emptied without
  // waiting for the request, ready for another step.
  function add() {
    const title = cutText(value.trim(), STEP_MAX);
    if (!title) return;
    void doOrTell("Couldn't add", () => addTodo({ title, listId, isStep: true }));
    change('');
  }

  return (
    <View style={styles.row}>
      <View style={styles.mark}>
        <Icon name="add" size={20} color={colors.textDim} />
      </View>
      <TextInput
        placeholder="Add a next step"
        aria-label="Add a next step"
        placeholderTextColor={colors.placeholder}
        selectionColor={colors.accent}
        autoCapitalize="sentences"
        maxLength={STEP_MAX}
        returnKeyType="done"
        submitBehavior="submit"
        value={value}
        onChangeText={change}
        onSubmitEditing={add}
        style={styles.input}
      />
    </View>
  );
}

/**
 * The input's negative margin cancels the row's vertical padding, so it fills the row's whole
 * height without making the row taller than the others.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { paddingVertical: space(1), paddingHorizontal: space(3) },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: height.lg,
      paddingVertical: space(2),
      borderRadius: radius.sm,
    },
    mark: { width: 24, alignItems: 'center' },
    title: { ...type.body, flex: 1 },
    done: { color: colors.textDim, textDecorationLine: 'line-through' },
    count: { ...type.small, flex: 1 },
    input: {
      flex: 1,
      minWidth: 0,
      minHeight: height.lg,
      marginVertical: -space(2),
      color: colors.text,
      fontSize: size.read,
      fontFamily: font.text,
    },
  }),
);
