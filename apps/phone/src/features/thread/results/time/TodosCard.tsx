import type { Todo } from '@ruvo/protocol/time/todos';
import { isText, type JsonRecord, textOf as textIn } from '@ruvo/protocol/values/json-record';
import { type Href, router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { CheckCircle } from '#/design/icons/CheckCircle';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { tellFailure } from '#/features/time/tell-failure';
import { todos, updateTodo } from '#/features/time/todos';
import { inOwnDigits } from '#/i18n/digits';
import { CardActions } from './CardActions';

const SHOWN = 8;

/** Todos that can be done right here. */
export function TodosCard({ briefs }: { briefs: readonly JsonRecord[] }) {
  // Entries without a text id are left out, as they could be neither looked up nor used as a key.
  const listed = briefs.flatMap(({ id, title }) => (isText(id) ? { id, title: textIn(title) } : []));
  const known = todos.use(() => listed.map(({ id }) => todos.find(id)));
  const isMissing = known.includes(undefined);
  useEffect(() => {
    if (isMissing) void todos.reload();
  }, [isMissing]);
  const lines = useMostLines(2);
  if (listed.length === 0) return null;
  return (
    <Card style={styles.card}>
      <View>
        {listed.slice(0, SHOWN).map(({ id, title }, index) => {
          // The same index fits both lists because the slice starts at 0.
          const todo = known[index];
          return todo ? (
            <TodoRow key={id} todo={todo} />
          ) : (
            <View key={id} style={styles.plain}>
              <Text numberOfLines={lines} style={type.ui}>
                {verbatim(title)}
              </Text>
            </View>
          );
        })}
        {listed.length > SHOWN ? (
          <Text style={styles.more}>{verbatim(inOwnDigits(`+${listed.length - SHOWN}`))}</Text>
        ) : null}
      </View>
      <CardActions>
        <Button
          kind="secondary"
          size="sm"
          title="Open Today"
          onPress={() => router.navigate('/calendar?tab=today' as Href)}
        />
      </CardActions>
    </Card>
  );
}

/**
 * A press asks for the opposite of the current state, read from `doneAt`. A failed update is
 * caught and told, so the promise can be left alone.
 */
const TodoRow = ({ todo }: { todo: Todo }) => (
  <Press
    role="checkbox"
    checked={!!todo.doneAt}
    scale={0.99}
    accessibilityLabel={verbatim(todo.title)}
    onPress={() => void updateTodo(todo, { done: !todo.doneAt }).catch(tellFailure)}
    style={styles.row}
  >
    <CheckCircle done={!!todo.doneAt} size={20} />
    <Text numberOfLines={useMostLines(2)} style={[styles.title, todo.doneAt && styles.done]}>
      {verbatim(todo.title)}
    </Text>
  </Press>
);

/**
 * The 20 in `plain` and `more` is the size of the `CheckCircle` and `space(3)` is the gap of
 * `row`; they have to change together for the texts to line up.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2), paddingTop: space(2) },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: MIN_HIT,
      paddingVertical: space(2),
      borderRadius: radius.sm,
    },
    title: { ...type.ui, flex: 1 },
    done: { color: colors.textFaint, textDecorationLine: 'line-through' },
    // Beside the check boxes of the others.
    plain: { marginStart: 20 + space(3), paddingVertical: space(3) },
    more: { ...type.small, marginStart: 20 + space(3) },
  }),
);
