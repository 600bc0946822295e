import { useId, useState } from 'react';
import { Platform, type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { styles as kit } from '#/design/styles';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { FieldNote } from './FieldNote';
import { TextInput, type TextInputProps } from './TextInput';

export interface FieldProps extends TextInputProps {
  label?: Words;
  help?: Words;
  /** Stands in place of the help, and is spoken when it appears. */
  error?: Words | null;
  /** An error of this field that the form shows elsewhere, under that id. */
  formError?: { id: string; text: Words };
  style?: StyleProp<TextStyle>;
}

/** A text field with its label above and help or an error below. Takes whatever a text input takes. */
export function Field({ label, help, error, formError, style, onFocus, onBlur, ...input }: FieldProps) {
  const [focused, setFocused] = useState(false);
  const isWrong = Boolean(error || formError);
  const ring = isWrong ? colors.dangerSoft : colors.accentSoft;
  const noteId = useId();
  const note = error || formError?.text || help;
  // Whoever comes to the field hears what is written under it.
  const spoken: object =
    Platform.OS === 'web'
      ? { 'aria-invalid': isWrong, 'aria-describedby': formError?.id ?? (note ? noteId : undefined) }
      : { accessibilityHint: note && textOf(note) };
  return (
    <View style={styles.field}>
      {label ? (
        <Text aria-hidden style={kit.label}>
          {label}
        </Text>
      ) : null}
      {/* A view that came and went with its ring would take the input, and the keyboard, with it. */}
      <View collapsable={false} style={focused && [styles.ring, { borderColor: ring }]}>
        <TextInput
          autoCapitalize="none"
          autoCorrect={false}
          placeholderTextColor={colors.placeholder}
          selectionColor={colors.accent}
          aria-label={label ?? input.placeholder}
          {...spoken}
          {...input}
          style={[
            kit.input,
            focused && { backgroundColor: colors.surface, borderColor: colors.accent },
            isWrong && { borderColor: colors.danger },
            input.multiline && styles.multiline,
            style,
          ]}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
        />
      </View>
      <FieldNote id={noteId} error={error} help={help} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    field: { marginBottom: 12 },
    ring: { margin: -3, borderWidth: 3, borderRadius: radius.field + 3 },
    multiline: { minHeight: 96, lineHeight: 22, paddingTop: 10, textAlignVertical: 'top' },
  }),
);
