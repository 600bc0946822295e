import type { WorkspaceDetail, WorkspaceTodo } from '@ruvo/client/account/workspace-types';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { useState } from 'react';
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
import { doOrTell } from '#/features/shared/do-or-tell';
import {
  addWorkspaceTodo,
  isUnsaved,
  toggleWorkspaceTodo,
} from '#/features/workspaces/state/workspace-actions';
import { trn } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { draftText, useDraftText, writeDraft } from '#/state/outbox/drafts';

const STEP_MAX = 500;

/** The workspace's todos. */
export function NextSteps({ workspace: { id, todos, todoListId } }: { workspace: WorkspaceDetail }) {
  const [showsDone, setShowsDone] = useState(false);
  const open = todos.filter(({ done }) => !done);
  const done = todos.filter((todo) => todo.done);
  const row = (todo: WorkspaceTodo) => <Step key={todo.id} workspaceId={id} todo={todo} />;
  return (
    <>
      <SectionTitle>Next up</SectionTitle>
      <Card style={styles.card}>
        {open.map(row)}
        {todoListId ? <NewStep workspaceId={id} /> : null}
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

function Step({ workspaceId, todo }: { workspaceId: string; todo: WorkspaceTodo }) {
  const { title, done, assignee } = todo;
  const isRuvos = assignee === 'ruvo';
  return (
    <Press
      role="checkbox"
      scale={0.99}
      checked={done}
      disabled={isUnsaved(todo)}
      dim={false}
      accessibilityLabel={speak(verbatim(title), isRuvos && verbatim('Ruvo'))}
      onPress={() => void doOrTell("Couldn't save", () => toggleWorkspaceTodo(workspaceId, todo))}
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

function NewStep({ workspaceId }: { workspaceId: string }) {
  const key = `step ${workspaceId}`;
  const text = useDraftText(key);
  const write = (next: string) => writeDraft(key, next);

  async function add() {
    const title = cutText(text.trim(), STEP_MAX);
    if (!title) return;
    const account = accountSignal();
    write('');
    const isAdded = await doOrTell("Couldn't add", () => addWorkspaceTodo(workspaceId, title));
    if (isAdded || account.aborted) return;
    // It returns ahead of what has been written meanwhile.
    write([title, draftText(key)].filter(Boolean).join(' '));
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
        value={text}
        onChangeText={write}
        onSubmitEditing={() => void add()}
        style={styles.input}
      />
    </View>
  );
}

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
