// The base of everything that can be pressed, without a look or feedback of its own.
import { Pressable } from 'react-native';
import { langOf, textOf } from '#/design/text/verbatim';
import { useOpeningPress } from './before-opening';
import type { TargetProps } from './target-props';

/** Farther than any finger reaches. */
const ANYWHERE = 10_000;

export function Target({
  role = 'button',
  label,
  hint,
  value,
  actions = [],
  disabled = false,
  selected,
  checked,
  expanded,
  busy,
  onPress,
  onLongPress,
  onActivate,
  mayStray = false,
  ...rest
}: TargetProps) {
  const spokenValue = value && textOf(value);
  const press = useOpeningPress(expanded, onPress);
  const activate = useOpeningPress(expanded, onActivate);
  const ownActions = [
    { name: 'activate' },
    ...(onLongPress ? [{ name: 'longpress' }] : []),
    ...actions.map(({ name, label }) => ({ name, label: textOf(label) })),
  ];
  return (
    <Pressable
      {...rest}
      pressRetentionOffset={mayStray ? ANYWHERE : undefined}
      role={role}
      disabled={disabled}
      aria-label={label && textOf(label)}
      accessibilityLanguage={langOf(label)}
      accessibilityHint={hint && textOf(hint)}
      accessibilityValue={spokenValue ? { text: spokenValue } : undefined}
      aria-disabled={disabled}
      aria-selected={selected}
      aria-checked={checked}
      aria-expanded={expanded}
      aria-busy={busy}
      accessibilityActions={onActivate && !disabled ? ownActions : undefined}
      onAccessibilityAction={({ nativeEvent }) => {
        if (nativeEvent.actionName === 'activate') activate?.();
        if (nativeEvent.actionName === 'longpress') onLongPress?.();
        actions.find(({ name }) => name === nativeEvent.actionName)?.run();
      }}
      onPress={press}
      onLongPress={onLongPress}
    />
  );
}
