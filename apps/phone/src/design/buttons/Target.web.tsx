// The browser's press target. It does by hand what phones do by themselves: touch areas that reach beyond the control,
// keys for roles other than buttons, states that fit the role, and a focus ring in the app's colour.
import { useId } from 'react';
import {
  type GestureResponderEvent,
  Text as PlatformText,
  Pressable,
  type Role,
  StyleSheet,
  View,
} from 'react-native';
import { speak } from '#/design/text/speak';
import { langOf, textOf } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { useOpeningPress } from './before-opening';
import { chooseByArrow } from './choose-by-arrow';
import { ignoreRelease } from './ignore-release';
import { meantPress } from './second-press';
import type { TargetProps } from './target-props';
import { tellLack } from './tell-lack';
import { useAttributes } from './useAttributes';
import { useLeaving } from './useLeaving';

type States = Pick<TargetProps, 'selected' | 'checked' | 'expanded' | 'busy'>;

function statesOf(role: Role, { selected, checked = selected, expanded, busy }: States) {
  const states = { 'aria-expanded': expanded, 'aria-busy': busy };
  if (role === 'radio' || role === 'checkbox' || role === 'switch')
    return { ...states, 'aria-checked': checked };
  if (role === 'tab' || role === 'option') return { ...states, 'aria-selected': selected };
  if (role === 'link') return { ...states, 'aria-current': selected };
  return { ...states, 'aria-pressed': selected };
}

/** React Native's browser version handles Space on buttons only, and no key at all on links without an address. */
function missingKeyOf(role: Role) {
  if (role === 'button') return undefined;
  return role === 'link' ? 'Enter' : ' ';
}

/** A key that is held down presses once: what it pressed may have gone, and the focus on to another control. */
function endRepetition(event: KeyboardEvent) {
  if (!event.repeat || event.target !== event.currentTarget || !['Enter', ' '].includes(event.key)) return;
  event.preventDefault();
  event.stopPropagation();
}

type Click = Partial<MouseEvent & { mozInputSource: number }>;

/** A screen reader clicks, and can't hold anything down. Some do so with a mouse that is never let go, or with no known device. */
const withoutHand = (act: () => void) => (event: GestureResponderEvent) => {
  const { type, detail, buttons, mozInputSource }: Click = event.nativeEvent as object;
  if (type === 'click' && (detail === 0 || buttons === 1 || mozInputSource === 0)) act();
};

function areaBeyond(hitSlop: NonNullable<TargetProps['hitSlop']>) {
  const sides =
    typeof hitSlop === 'number' ? { top: hitSlop, bottom: hitSlop, left: hitSlop, right: hitSlop } : hitSlop;
  const { top = 0, bottom = 0, left = 0, right = 0 } = sides;
  return { position: 'absolute', top: -top, bottom: -bottom, left: -left, right: -right } as const;
}

export function Target({
  role = 'button',
  label,
  hint,
  value,
  actions: _screenReadersActions,
  disabled = false,
  lack,
  selected,
  checked,
  expanded,
  busy,
  onPress,
  onLongPress,
  onActivate: _screenReadersPress,
  mayStray,
  hitSlop,
  style,
  children,
  ref,
  ...rest
}: TargetProps) {
  const hintId = useId();
  const description = speak(value, lack || hint).verbatim;
  const press = useOpeningPress(expanded, lack ? tellLack(lack) : onPress);
  const control = useAttributes(
    { 'aria-disabled': disabled || lack ? 'true' : undefined, lang: langOf(label) },
    ref,
  );
  const browserProps = {
    delayPressIn: 0,
    'aria-describedby': description ? hintId : undefined,
    onKeyDownCapture: endRepetition,
    onKeyDown: (event: KeyboardEvent) => {
      if (role === 'radio') chooseByArrow(event);
      if (disabled) return;
      if (event.key === missingKeyOf(role)) {
        event.preventDefault();
        press?.();
      }
      // Keys can't hold anything down. What opens takes the focus at once, and the key must not press that, too.
      if (event.key === 'Enter' && !press && onLongPress) {
        event.preventDefault();
        onLongPress();
      }
    },
    ...statesOf(role, { selected, checked, expanded, busy }),
    ...useLeaving(rest, mayStray),
  };
  return (
    <Pressable
      {...rest}
      {...browserProps}
      ref={control}
      role={role}
      tabIndex={rest.tabIndex ?? (disabled && !busy ? -1 : 0)}
      aria-label={label && textOf(label)}
      onPress={press ? meantPress(press) : onLongPress && withoutHand(onLongPress)}
      onLongPress={
        onLongPress &&
        (() => {
          ignoreRelease();
          onLongPress();
        })
      }
      {...(disabled && IDLE)}
      style={({ pressed }) => [
        styles.target,
        { outlineColor: colors.accent },
        disabled && styles.disabled,
        typeof style === 'function' ? style({ pressed: pressed && !disabled }) : style,
      ]}
    >
      {hitSlop ? <View style={areaBeyond(hitSlop)} /> : null}
      {children}
      {description ? (
        <PlatformText id={hintId} style={styles.hint}>
          {description}
        </PlatformText>
      ) : null}
    </Pressable>
  );
}

const IDLE = { onPress: undefined, onLongPress: undefined, onPressIn: undefined, onPressOut: undefined };

const styles = StyleSheet.create({
  // The browser draws the ring by itself, and only when the focus was moved by keyboard.
  target: { userSelect: 'none', outlineWidth: 2, outlineOffset: 2 },
  disabled: { cursor: 'auto' },
  hint: { display: 'none' },
});
