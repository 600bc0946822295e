import { StyleSheet, View } from 'react-native';
import { textOf, type Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { ChoiceChip } from './ChoiceChip';
import { FilterRow } from './FilterChip';

interface ChipsProps<Value> {
  /** Names the choice for a screen reader. */
  label: Words;
  value: Value | null;
  options: readonly { value: Value; label: Words }[];
  onChange: (value: Value) => void;
  /** In one line, which scrolls sideways from one edge of its card to the other. */
  inLine?: boolean;
}

/** A choice of one among several. */
export function Chips<Value extends string | number>(props: ChipsProps<Value>) {
  const { label, value, options, onChange, inLine = false } = props;
  const chips = options.map((option) => (
    <ChoiceChip
      key={option.value}
      label={option.label}
      isOn={option.value === value}
      onPress={() => onChange(option.value)}
    />
  ));
  return (
    <View role="radiogroup" aria-label={textOf(label)} style={!inLine && styles.chips}>
      {inLine ? <FilterRow style={{ marginHorizontal: -space(4) }}>{chips}</FilterRow> : chips}
    </View>
  );
}

const styles = StyleSheet.create({
  // The touch areas of two lines lie side by side.
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(2), rowGap: space(3) },
});
