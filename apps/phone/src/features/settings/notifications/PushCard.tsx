/*
 * Draws the settings card for notifications on one phone: the push switch, a mute switch for this
 * device, and a row for notification access where the native kit exists. Turning push on or off
 * goes through `enablePush` and `disablePush`, while muting is saved through `patch` under the
 * device's id. Both permissions can change outside the app, so two hooks look again when it comes
 * back to the front.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { choose, notice } from '#/design/overlays/dialog';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { disablePush, enablePush, pushPref, pushSupported } from '#/features/notices/push';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';
import { onForegroundChange } from '#/platform/foreground';
import { type PhoneKit, PhoneKitNative } from '#/platform/phone-kit';
import { useStore } from '#/state/account/account-store';
import { isMutedHere } from '#/state/account/muted-here';
import { ostrel } from '#/state/connection/ostrel';
import type { useNotifyPrefs } from './useNotifyPrefs';

/** What this phone shows, and what it lets Ruvo see. */
export function PushCard({ prefs, isSaving, patch }: ReturnType<typeof useNotifyPrefs>) {
  const isSupported = pushSupported();
  // Without support the switch shows off, whatever was saved. The hook comes first, so it runs on
  // every render.
  const isOn = pushPref.use() && isSupported;
  const [busy, setBusy] = useState(false);
  const setOff = usePermissionTrip();
  const hasAccess = useNotificationAccess();
  const { deviceId } = ostrel;
  const isMuted = useStore(isMutedHere);

  async function turn(on: boolean) {
    setBusy(true);
    const answer = on ? await enablePush() : await disablePush();
    // Released before the dialog opens: the switch doesn't stay disabled while the question is up.
    setBusy(false);
    // No answer at all is treated like a success: there is nothing to tell.
    if (!answer || answer.ok) return;
    // Only a denial can be undone in the phone's settings, and only where the app can open them.
    // Any other failure ends with its message.
    if (answer.reason !== 'denied' || !HAS_APP_SETTINGS) return void notice('Notifications', answer.message);
    const chosen = await choose({
      title: 'Notifications are off',
      message: answer.message,
      choices: [
        { id: 'later', label: 'Not now', style: 'cancel' },
        { id: 'settings', label: 'Allow in Settings' },
      ],
    });
    if (chosen === 'settings') setOff();
  }

  // The mute row stays while the phone is muted even with push off, so that the mute can still be
  // lifted. It needs `deviceId`, by which the change names this phone.
  return (
    <Card>
      <SwitchRow
        icon="notifications-outline"
        title="Notifications"
        subtitle={
          isSupported
            ? 'When a chat finishes or needs you, plus approvals'
            : 'Not available in this build of Ruvo AI yet. Chats and approvals still show here when you open the app.'
        }
        label="Notifications on this phone"
        value={isOn}
        disabled={busy || !isSupported}
        onValueChange={(on) => void turn(on)}
      />
      {(isOn || isMuted) && deviceId ? (
        <SwitchRow
          icon="volume-mute-outline"
          title="Mute this phone"
          subtitle="No alerts here for now. Your other devices still get them."
          value={isMuted}
          disabled={isSaving || !prefs}
          onValueChange={(muted) => void patch({ scope: 'device', id: deviceId, muted })}
        />
      ) : null}
      {PhoneKitNative ? accessRow(PhoneKitNative, hasAccess) : null}
    </Card>
  );
}

/** A permission that was given in the phone's settings takes effect without another press. */
function usePermissionTrip() {
  // True from the press that opens the settings until the next return. A ref is enough, as nothing
  // drawn depends on it.
  const isAway = useRef(false);
  const returned = useEffectEvent(() => {
    // Coming back from anywhere else must not turn push on for somebody who left it off.
    if (!isAway.current) return;
    isAway.current = false;
    // The result is dropped, so a permission that is still refused brings up no second question
    // from here.
    if (!pushPref.get()) void enablePush();
  });
  // Subscribes once per mount, and the effect event still sees the latest values.
  useEffect(() => onForegroundChange((inFront) => inFront && returned()), []);
  return () => {
    // Set before the settings open, so that the return is sure to find it.
    isAway.current = true;
    void openAppSettings();
  };
}

/** Changes in the phone's settings, too. */
function useNotificationAccess(): boolean {
  // False where there is no native kit. It gives the state its first value, and `look` calls it
  // again on each return.
  const read = () => PhoneKitNative?.notificationAccessGranted() ?? false;
  const [isGranted, setGranted] = useState(read);
  const look = useEffectEvent(() => setGranted(read()));
  useEffect(() => onForegroundChange((inFront) => inFront && look()), []);
  return isGranted;
}

/**
 * The button opens the same settings in both states, since access is given and withdrawn there.
 * Only the words differ.
 */
const accessRow = (kit: PhoneKit, isGranted: boolean) => (
  <Row
    icon="musical-notes-outline"
    title="Notification access"
    subtitle={
      isGranted
        ? 'Ruvo can read notifications and control media'
        : 'Lets Ruvo read notifications and control music'
    }
    right={
      <Button
        kind="secondary"
        size="sm"
        title={isGranted ? 'Manage' : 'Enable'}
        onPress={() => kit.openNotificationAccessSettings()}
      />
    }
  />
);
