import { StyleSheet, View } from 'react-native';
import { Field } from '#/design/fields/Field';
import { useBesideTitle } from '#/design/headers/beside-title';
import { height, space } from '#/design/theme';
import { useDraftText } from '#/state/outbox/drafts';
import { submitLine, TODO_LINE, writeLine } from './add-todo';
import { useTodayState } from './today-state';

export function AddTodo() {
  const text = useDraftText(TODO_LINE);
  const returned = useTodayState((state) => state.returned);
  const refresh = useBesideTitle();
  return (
    <View style={styles.line}>
      <View style={styles.field}>
        <Field
          placeholder="Add a todo… (!high #List)"
          aria-label="Add a todo"
          error={returned?.why}
          value={text}
          onChangeText={writeLine}
          maxLength={500}
          autoCapitalize="sentences"
          autoCorrect
          returnKeyType="done"
          blurOnSubmit={false}
          onSubmitEditing={submitLine}
        />
      </View>
      {refresh ? <View style={styles.refresh}>{refresh}</View> : null}
    </View>
  );
}

/**
 * Aligned to the top, so the refresh control keeps its place if the field grows taller.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: space(2) },
  field: { flex: 1 },
  refresh: { height: height.lg, justifyContent: 'center' },
});
