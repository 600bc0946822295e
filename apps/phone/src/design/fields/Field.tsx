import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { styles as kit } from '#/design/styles';
import { Text } from '#/design/text/Text';
import { useLiveText } from '#/design/text/useLiveText';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, size } from '#/design/theme';
import { themed } from '#/design/themed';
import { TextInput, type TextInputProps } from './TextInput';

interface FieldProps extends TextInputProps {
  label?: Words;
  help?: Words;
  /** Stands in place of the help, and is spoken when it appears. */
  error?: Words;
  style?: StyleProp<TextStyle>;
}

/** A text field with its label above and help or an error below. Takes whatever a text input takes. */
export function Field({ label, help, error, style, onFocus, onBlur, ...input }: FieldProps) {
  const [focused, setFocused] = useState(false);
  useLiveText(error);
  const ring = error ? colors.dangerSoft : colors.accentSoft;
  return (
    <View style={styles.field}>
      {label ? (
        <Text aria-hidden style={kit.label}>
          {label}
        </Text>
      ) : null}
      <View style={[styles.ring, focused && { borderColor: ring }]}>
        <TextInput
          autoCapitalize="none"
          autoCorrect={false}
          placeholderTextColor={colors.placeholder}
          selectionColor={colors.accent}
          aria-label={label ?? input.placeholder}
          {...input}
          style={[
            kit.input,
            focused && { backgroundColor: colors.surface, borderColor: colors.accent },
            error && { borderColor: colors.danger },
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
      {/* Browsers speak what appears in a live region, and nothing that appears together with it. */}
      <View aria-live="polite">
        {error ? <Text style={[styles.note, { color: colors.dangerText }]}>{error}</Text> : null}
      </View>
      {help && !error ? <Text style={styles.note}>{help}</Text> : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    field: { marginBottom: 12 },
    ring: { margin: -3, borderWidth: 3, borderRadius: radius.field + 3, borderColor: 'transparent' },
    multiline: { minHeight: 96, paddingTop: 10, textAlignVertical: 'top' },
    note: { fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 6 },
  }),
);
