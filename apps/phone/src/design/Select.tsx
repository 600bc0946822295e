/*
 * Shows the chosen option's label in a box styled like an input and keeps just one piece of state,
 * whether the menu is open. The choice itself belongs to the caller: picking an option calls
 * `onChange`, and the box changes once a new `value` comes back in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from './Icon';
import { Menu } from './Menu';
import { Press } from './Press';
import { speak } from './speak';
import { styles as kit } from './styles';
import { Text } from './Text';
import { colors, size, type } from './theme';
import { themed } from './themed';
import type { Words } from './verbatim';

interface SelectProps<Value extends string> {
  label: Words;
  value: Value | null | undefined;
  options: readonly { value: Value; label: Words; hint?: Words }[];
  onChange: (value: Value) => void;
  placeholder?: Words;
  help?: Words;
  /**
   * Also the stem for the menu's ids: 'lang' gives 'lang-menu' for the sheet and 'lang-menu-en'
   * for the option 'en'.
   */
  testID?: string;
}

/** A choice among many: looks like a field and opens a menu. */
export function Select<Value extends string>({
  label,
  value,
  options,
  onChange,
  placeholder = 'Choose',
  help,
  testID,
}: SelectProps<Value>) {
  const [open, setOpen] = useState(false);
  // Undefined for null, for undefined and for a value that no option has. The placeholder then
  // stands in the box, in its own colour, and no option is marked as selected.
  const chosen = options.find((option) => option.value === value);
  const shown = chosen?.label ?? placeholder;
  return (
    <View style={styles.select}>
      <Text aria-hidden style={kit.label}>
        {label}
      </Text>
      <Press
        scale={0.99}
        expanded={open}
        accessibilityLabel={speak(label, shown)}
        testID={testID}
        onPress={() => setOpen(true)}
        style={[kit.input, styles.box]}
      >
        <Text numberOfLines={1} style={[styles.value, !chosen && { color: colors.placeholder }]}>
          {shown}
        </Text>
        <Icon name="chevron-down" size={16} color={colors.textDim} />
      </Press>
      {help ? <Text style={styles.help}>{help}</Text> : null}
      <Menu
        open={open}
        onClose={() => setOpen(false)}
        title={label}
        testID={testID && `${testID}-menu`}
        actions={options.map((option) => ({
          id: option.value,
          label: option.label,
          hint: option.hint,
          selected: option === chosen,
          // The menu closes first and calls this from a timer, so a sheet opened by `onChange`
          // doesn't meet this one still open.
          onPress: () => onChange(option.value),
        }))}
      />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    select: { marginBottom: 12 },
    box: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
    value: { ...type.reading, lineHeight: 22, flexShrink: 1 },
    help: { fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 6 },
  }),
);
