/*
 * Shows one chosen option in a box styled as an input, and lists them all in a menu. Pressing the
 * box only sets `open`; the menu reports a choice through `onChange` and its own closing through
 * `onClose`. The choice itself is the owner's, so the box shows a new label only after a new
 * `value` is passed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Menu } from '#/design/overlays/Menu';
import { styles as kit } from '#/design/styles';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FieldNote } from './FieldNote';

interface SelectProps<Value extends string> {
  label: Words;
  value: Value | null | undefined;
  /**
   * Values have to differ: the first match counts as chosen, and each value is also the id of its
   * menu action.
   */
  options: readonly { value: Value; label: Words; hint?: Words }[];
  onChange: (value: Value) => void;
  placeholder?: Words;
  help?: Words;
  /** Stands in place of the help, and is spoken when it appears. */
  error?: Words;
  disabled?: boolean;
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
  error,
  disabled,
  testID,
}: SelectProps<Value>) {
  const [open, setOpen] = useState(false);
  // Null, undefined or a value that is not among the options finds nothing: the placeholder then
  // stands in its paler colour, and no action is marked as selected.
  const chosen = options.find((option) => option.value === value);
  const shown = chosen?.label ?? placeholder;
  // The visible label is hidden from screen readers because the box speaks it already, together
  // with what is shown and any error.
  return (
    <View style={styles.select}>
      <Text aria-hidden style={kit.label}>
        {label}
      </Text>
      <Press
        scale={0.99}
        expanded={open}
        disabled={disabled}
        accessibilityLabel={speak(label, shown, error)}
        accessibilityHint={help}
        testID={testID}
        onPress={() => setOpen(true)}
        style={[kit.input, styles.box, error ? { borderColor: colors.danger } : null]}
      >
        <Text numberOfLines={1} style={[styles.value, !chosen && { color: colors.placeholder }]}>
          {shown}
        </Text>
        <Icon name="chevron-down" size={16} color={colors.textDim} />
      </Press>
      <FieldNote error={error} help={help} />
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
          // Passed on without comparing it to the present value, so an owner should bear being
          // told the same one again.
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
  }),
);
