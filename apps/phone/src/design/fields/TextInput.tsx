import { type Ref, use, useImperativeHandle, useRef, useState } from 'react';
import {
  TextInput as PlatformInput,
  type TextInputProps as PlatformInputProps,
  type StyleProp,
  StyleSheet,
  type TextStyle,
} from 'react-native';
import { hasSeen } from '#/design/buttons/second-press';
import { useKeepScreens } from '#/design/keep-screens';
import { directionOf } from '#/design/text/direction';
import { useFontScale, useScaledText } from '#/design/text/font-scale';
import { inputBase } from '#/design/text/text-base';
import { textOf, type Words } from '#/design/text/verbatim';
import { OnFieldFocus } from './field-focus';
import { useCaret } from './useCaret';
import { useGrowth } from './useGrowth';

export type TextInputHandle = PlatformInput;

export interface TextInputProps
  extends Omit<PlatformInputProps, 'placeholder' | 'accessibilityLabel' | 'aria-label'> {
  placeholder?: Words;
  'aria-label'?: Words;
  ref?: Ref<TextInputHandle>;
}

/** A field for several lines grows with what is written, up to this many; then it scrolls. */
const MOST_LINES = 5;

function tallest(style: StyleProp<TextStyle>, scale: number) {
  const {
    fontSize = 14,
    lineHeight = 1.2 * fontSize,
    paddingVertical = 0,
    paddingTop = paddingVertical,
    paddingBottom = paddingVertical,
    borderWidth = 0,
  } = StyleSheet.flatten(style) ?? {};
  return MOST_LINES * lineHeight * scale + Number(paddingTop) + Number(paddingBottom) + 2 * borderWidth;
}

/** A bare text input whose placeholder and spoken label translate themselves; its value is never touched. */
export function TextInput({
  ref,
  placeholder,
  'aria-label': label,
  style,
  onFocus,
  onBlur,
  onChangeText,
  ...rest
}: TextInputProps) {
  const { multiline, value, submitBehavior, blurOnSubmit } = rest;
  const field = useRef<PlatformInput>(null);
  useImperativeHandle(ref, () => field.current as PlatformInput, []);
  const [focused, setFocused] = useState(false);
  const onFieldFocus = use(OnFieldFocus);
  // An owner that passes no value leaves it to the field.
  const [ownIsEmpty, setOwnIsEmpty] = useState(!rest.defaultValue);
  const isEmpty = value === undefined ? ownIsEmpty : value === '';
  useKeepScreens(focused && !isEmpty);
  useGrowth(field, value);
  useCaret(field, value);
  const maxScale = rest.maxFontSizeMultiplier ?? undefined;
  const scale = useFontScale(maxScale ?? Number.POSITIVE_INFINITY);
  const hint = placeholder && textOf(placeholder);
  return (
    <PlatformInput
      {...rest}
      // Browsers know what Return does by its older name only.
      blurOnSubmit={submitBehavior ? submitBehavior === 'blurAndSubmit' : blurOnSubmit}
      // A browser would read an Arabic placeholder from the left.
      {...(isEmpty && hint && { dir: directionOf(hint) })}
      ref={field}
      placeholder={hint}
      aria-label={label && textOf(label)}
      style={[
        inputBase(multiline && value ? directionOf(value) : undefined),
        multiline && { maxHeight: tallest(style, scale) },
        useScaledText(style, maxScale),
      ]}
      onFocus={(event) => {
        setFocused(true);
        onFieldFocus();
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setFocused(false);
        onBlur?.(event);
      }}
      onChangeText={(text) => {
        hasSeen();
        setOwnIsEmpty(text === '');
        onChangeText?.(text);
      }}
    />
  );
}
