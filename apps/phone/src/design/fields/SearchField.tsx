/*
 * Draws a rounded pill holding a search icon, a text input and, while there is text, a button that
 * empties it. The text is the owner's: typing and clearing both go out through `onChangeText`, and
 * what is shown changes when `value` comes back. `style` shapes the pill, while the other props go
 * on to the input.
 */
import { useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor, MIN_HIT } from '#/design/buttons/touch-area';
import { Glyph } from '#/design/icons/Glyph';
import { Icon } from '#/design/icons/Icon';
import type { Words } from '#/design/text/verbatim';
import { colors, font, height, radius, size } from '#/design/theme';
import { themed } from '#/design/themed';
import { TextInput, type TextInputHandle } from './TextInput';

interface SearchFieldProps {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: Words;
  onSubmitEditing?: () => void;
  autoFocus?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function SearchField({ placeholder = 'Search', style, ...input }: SearchFieldProps) {
  const field = useRef<TextInputHandle>(null);
  // The button goes away once `value` is empty, so the focus is put back in the field and typing
  // can go on.
  const clear = () => {
    input.onChangeText('');
    field.current?.focus();
  };
  return (
    <View style={[styles.pill, style]}>
      <Glyph name="search" size={16} color={colors.textDim} />
      <TextInput
        {...input}
        ref={field}
        placeholder={placeholder}
        aria-label={placeholder}
        placeholderTextColor={colors.textFaint}
        selectionColor={colors.accent}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        style={styles.input}
      />
      {input.value ? (
        <Target label="Clear search" hitSlop={hitSlopFor(16)} onPress={clear}>
          <Icon name="close-circle" size={16} color={colors.placeholder} />
        </Target>
      ) : null}
    </View>
  );
}

/**
 * At their least height, the input and its two margins add up to `height.md`: MIN_HIT + 2 ×
 * (height.md − MIN_HIT) / 2. The margins turn negative where MIN_HIT is the larger, so the touch
 * area grows without the row.
 */
const styles = themed(() =>
  StyleSheet.create({
    pill: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      minHeight: height.md,
      paddingHorizontal: 13,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: 'transparent',
      backgroundColor: colors.hover,
    },
    input: {
      flex: 1,
      minWidth: 0,
      // Taller than the pill around it, to be large enough for a thumb.
      minHeight: MIN_HIT,
      paddingVertical: 10,
      marginVertical: (height.md - MIN_HIT) / 2,
      color: colors.text,
      fontSize: size.input,
      fontFamily: font.text,
    },
  }),
);
