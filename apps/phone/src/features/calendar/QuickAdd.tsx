import { StyleSheet, View } from 'react-native';
import { TextInput } from '#/design/fields/TextInput';
import { Spinner } from '#/design/status/Spinner';
import { styles as kit } from '#/design/styles';
import { colors, space } from '#/design/theme';
import { setCalendar, useCalendar } from './calendar-state';
import { submitQuick } from './quick-add';

/** One line makes an event or a todo. */
export function QuickAdd() {
  const text = useCalendar((state) => state.quickText);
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
        onChangeText={(quickText) => setCalendar({ quickText })}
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
