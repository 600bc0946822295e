/*
 * Wraps the platform's input: it turns the placeholder and label into strings, scales the style
 * with the font and tracks focus. The focus state goes to `useKeepScreens`, while the value and
 * all other props pass straight through.
 */
import { type Ref, useState } from 'react';
import { TextInput as PlatformInput, type TextInputProps as PlatformInputProps } from 'react-native';
import { useScaledText } from './font-scale';
import { useKeepScreens } from './keep-screens';
import { inputBase } from './text-base';
import { textOf, type Words } from './verbatim';

export type TextInputHandle = PlatformInput;

export interface TextInputProps
  extends Omit<PlatformInputProps, 'placeholder' | 'accessibilityLabel' | 'aria-label'> {
  placeholder?: Words;
  'aria-label'?: Words;
  ref?: Ref<TextInputHandle>;
}

/** A bare text input whose placeholder and spoken label translate themselves; its value is never touched. */
export function TextInput({
  placeholder,
  'aria-label': label,
  style,
  onFocus,
  onBlur,
  ...rest
}: TextInputProps) {
  const [focused, setFocused] = useState(false);
  useKeepScreens(focused);
  // `?? undefined` turns a null multiplier into undefined, so the hook sees one form of "not set".
  const scaled = useScaledText(style, rest.maxFontSizeMultiplier ?? undefined);
  return (
    <PlatformInput
      {...rest}
      placeholder={placeholder && textOf(placeholder)}
      aria-label={label && textOf(label)}
      style={[inputBase(), scaled]}
      onFocus={(event) => {
        // The caller's handler was taken out of `rest`, so it runs only because it is called here.
        setFocused(true);
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setFocused(false);
        onBlur?.(event);
      }}
    />
  );
}
