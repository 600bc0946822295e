// The bare thing that can be pressed, without a look or a feel of its own: everything pressable stands on it.
import { Pressable } from 'react-native';
import type { TargetProps } from './target-props';
import { textOf } from './verbatim';

/**
 * Labels and hints are turned into plain strings here, since the platform's component takes no
 * `Words`. The remaining props are spread first, so the ones named here win over them.
 */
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
  // Offered to the screen reader only if `onActivate` is given and the target isn't disabled;
  // `onLongPress` alone offers none.
  const actions = [{ name: 'activate' }, ...(onLongPress ? [{ name: 'longpress' }] : [])];
  return (
    <Pressable
      {...rest}
      role={role}
      disabled={disabled}
      aria-label={label && textOf(label)}
      accessibilityHint={hint && textOf(hint)}
      aria-disabled={disabled}
      aria-selected={selected}
      aria-checked={checked}
      aria-expanded={expanded}
      aria-busy={busy}
      accessibilityActions={onActivate && !disabled ? actions : undefined}
      onAccessibilityAction={({ nativeEvent }) => {
        // Runs `onActivate`, not `onPress`.
        if (nativeEvent.actionName === 'activate') onActivate?.();
        if (nativeEvent.actionName === 'longpress') onLongPress?.();
      }}
      onPress={onPress}
      onLongPress={onLongPress}
    />
  );
}
