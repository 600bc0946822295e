// The base of everything that can be pressed, without a look or feedback of its own.
import { Pressable } from 'react-native';
import { langOf, textOf } from '#/design/text/verbatim';
import { useOpeningPress } from './before-opening';
import { meantPress } from './second-press';
import type { TargetProps } from './target-props';
import { tellLack } from './tell-lack';

/** Farther than any finger reaches. */
const ANYWHERE = 10_000;

/**
 * With `lack` set, the target is announced as disabled, yet `Pressable` stays enabled, so that a
 * press can still tell what is missing. Real `disabled` stops the press itself.
 */
export function Target({
  role = 'button',
  label,
  hint,
  value,
  actions = [],
  disabled = false,
  lack,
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
  const press = useOpeningPress(expanded, lack ? tellLack(lack) : onPress);
  // A screen reader's way in, apart from a finger's: `Press` passes its bare `onPress` here, so
  // this path skips the tick. The hook runs even without `onActivate`, as hooks must keep their
  // order.
  const activate = useOpeningPress(expanded, lack ? tellLack(lack) : onActivate);
  // These names have to match those compared in `onAccessibilityAction`. The list is handed over
  // where `onActivate` is set and the target is enabled.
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
      disabled={disabled || undefined}
      aria-label={label && textOf(label)}
      accessibilityLanguage={langOf(label)}
      accessibilityHint={textOf(lack || hint || '') || undefined}
      accessibilityValue={spokenValue ? { text: spokenValue } : undefined}
      aria-disabled={disabled || Boolean(lack)}
      aria-selected={selected}
      aria-checked={checked}
      aria-expanded={expanded}
      aria-busy={busy}
      accessibilityActions={onActivate && !disabled ? ownActions : undefined}
      onAccessibilityAction={({ nativeEvent }) => {
        if (nativeEvent.actionName === 'activate') activate?.();
        if (nativeEvent.actionName === 'longpress') onLongPress?.();
        // A name that is not among `actions` does nothing here.
        actions.find(({ name }) => name === nativeEvent.actionName)?.run();
      }}
      onPress={meantPress(press)}
      onLongPress={onLongPress}
    />
  );
}
