import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextInput } from '#/design/fields/TextInput';
import { Spinner } from '#/design/status/Spinner';
import { styles as kit } from '#/design/styles';
import { colors, space } from '#/design/theme';
import type { NewTodo } from '#/features/time/todos';
import { useDraftText, writeDraft } from '#/state/outbox/drafts';
import { forget, useGivenBack } from '#/state/records/kept-changes';
import { useCalendar } from './calendar-state';
import { QUICK_LINE, submitQuick } from './quick-add';

/** One line makes an event or a todo. */
export function QuickAdd() {
  const text = useDraftText(QUICK_LINE);
  useReturning(text === '');
  const isParsing = useCalendar((state) => state.isParsing);
  return (
    <View>
      <TextInput
        placeholder="Dinner with Sam Fri 7pm"
        aria-label="Quick add an event or todo"
        placeholderTextColor={colors.placeholder}
        selectionColor={colors.accent}
        autoCapitalize="sentences"
        returnKeyType="done"
        maxLength={500}
        value={text}
        onChangeText={(next) => writeDraft(QUICK_LINE, next)}
        onSubmitEditing={() => void submitQuick()}
        style={[kit.input, isParsing && { paddingEnd: space(10) }]}
      />
      {isParsing ? (
        <View style={styles.busy}>
          <Spinner size={16} color={colors.textDim} />
        </View>
      ) : null}
    </View>
  );
}

/** Brings back the line of a todo that couldn't be saved, once there is room for it. */
function useReturning(isFree: boolean) {
  const refused = useGivenBack().find(({ of, wish }) => of === 'todos' && 'line' in wish);
  useEffect(() => {
    if (!isFree || !refused) return;
    writeDraft(QUICK_LINE, (refused.wish as NewTodo).line ?? '');
    void forget(refused.key);
  }, [isFree, refused]);
}

const styles = StyleSheet.create({
  busy: {
    position: 'absolute',
    end: space(3),
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
