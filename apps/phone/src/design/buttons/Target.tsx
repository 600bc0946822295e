// The base of everything that can be pressed, without a look or feedback of its own.
import { Pressable } from 'react-native';
import { langOf, textOf } from '#/design/text/verbatim';
import { useOpeningPress } from './before-opening';
import type { TargetProps } from './target-props';

export function Target({
  role = 'button',
  label,
  hint,
  disabled = false,
  selected,
  checked,
  expanded,
  busy,
  onPress,
  onLongPress,
  onActivate,
  ...rest
}: TargetProps) {
  const press = useOpeningPress(expanded, onPress);
  const activate = useOpeningPress(expanded, onActivate);
  const actions = [{ name: 'activate' }, ...(onLongPress ? [{ name: 'longpress' }] : [])];
  return (
    <Pressable
      {...rest}
      role={role}
      disabled={disabled}
      aria-label={label && textOf(label)}
      accessibilityLanguage={langOf(label)}
      accessibilityHint={hint && textOf(hint)}
      aria-disabled={disabled}
      aria-selected={selected}
      aria-checked={checked}
      aria-expanded={expanded}
      aria-busy={busy}
      accessibilityActions={onActivate && !disabled ? actions : undefined}
      onAccessibilityAction={({ nativeEvent }) => {
        if (nativeEvent.actionName === 'activate') activate?.();
        if (nativeEvent.actionName === 'longpress') onLongPress?.();
      }}
      onPress={press}
      onLongPress={onLongPress}
    />
  );
}
