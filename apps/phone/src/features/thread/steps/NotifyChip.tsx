/*
 * A chip that asks for notifications and, once they are on, says so for a moment before it leaves.
 * Two things decide what is seen: the stored preference `on`, and the local `state` that follows
 * one attempt. A press takes it from idle to busy, and the result of `enable` then leads to done,
 * to gone or back to idle.
 */
import { useEffect, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { styles } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { colors, height } from '#/design/theme';
import { openAppSettings } from '#/platform/app-settings';
import { notifyAccess } from '#/platform/notify-access';
import { pushSlots } from '#/state/push-slots';

/**
 * In milliseconds.
 */
const THANKS_MS = 2000;

/** Offers to turn on notifications, after something was set up that runs later. */
export function NotifyChip() {
  const on = pushSlots.usePref();
  // Nothing leads out of `gone` while the chip stays mounted.
  const [state, setState] = useState<'idle' | 'busy' | 'done' | 'gone'>('idle');
  // The cleanup stops the timer if the chip is unmounted before the thanks are over.
  useEffect(() => {
    if (state !== 'done') return;
    const timer = setTimeout(() => setState('idle'), THANKS_MS);
    return () => clearTimeout(timer);
  }, [state]);

  const turnOn = async () => {
    // Set before the first await, since it disables the button while the request runs.
    setState('busy');
    const result = await pushSlots.enable();
    if (result.ok) return setState('done');
    if (result.reason === 'unavailable') return setState('gone');
    // The settings are opened only if access is really off after a refusal. Any other failure just
    // makes the chip ready for another try.
    if (result.reason === 'denied' && (await notifyAccess()) === 'off') await openAppSettings();
    setState('idle');
  };

  // This has to stand below the hooks, which must run in the same order at every render.
  if (!pushSlots.supported()) return null;
  const look: StyleProp<ViewStyle> = [
    styles.chip,
    { alignSelf: 'flex-start', backgroundColor: colors.hover },
  ];
  // Checked before `on`: once the preference is set, the line further down would hide the chip
  // before its thanks were seen.
  if (state === 'done') {
    return (
      <View {...spokenAs('Notifications on')} style={look}>
        <CheckMark size={14} />
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.chipText}>
          Notifications on
        </Text>
      </View>
    );
  }
  if (on || state === 'gone') return null;
  return (
    <Press
      accessibilityLabel="Turn on notifications"
      hitSlop={hitSlopFor(height.chip)}
      disabled={state === 'busy'}
      busy={state === 'busy'}
      onPress={turnOn}
      style={look}
    >
      <Glyph name="bell" size={14} color={colors.textDim} />
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.chipText}>
        Turn on notifications
      </Text>
    </Press>
  );
}
