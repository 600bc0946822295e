import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChoiceChip } from '#/design/buttons/ChoiceChip';
import { FilterRow } from '#/design/buttons/FilterChip';
import { styles as kit } from '#/design/styles';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';

interface ChoiceChipsProps<Value> {
  label: Words;
  options: readonly { value: Value; label: Words }[];
  isChosen: (value: Value) => boolean;
  onChoose: (value: Value) => void;
  /** In one line, which scrolls sideways. */
  inLine?: boolean;
  /** Stands after the chips. */
  children?: ReactNode;
}

/** A labelled choice of one among several. */
export function ChoiceChips<Value>(props: ChoiceChipsProps<Value>) {
  const { label, options, isChosen, onChoose, inLine = false, children } = props;
  const chips = options.map(({ value, label }) => (
    <ChoiceChip key={textOf(label)} label={label} isOn={isChosen(value)} onPress={() => onChoose(value)} />
  ));
  return (
    <View role="radiogroup" aria-label={textOf(label)} style={styles.choice}>
      <Text aria-hidden style={kit.label}>
        {label}
      </Text>
      {inLine ? (
        // From one edge of the sheet to the other.
        <FilterRow style={{ marginHorizontal: -space(4) }}>{chips}</FilterRow>
      ) : (
        <View style={styles.chips}>
          {chips}
          {children}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { marginBottom: space(4) },
  // The touch areas of two lines lie side by side.
  chips: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space(2),
    rowGap: space(3),
  },
});
