/*
 * Shows the switches for haptics and for shaking to report a problem. Both values come from hooks
 * that read stored preferences, and each switch hands its new value straight to the matching
 * setter, so the page has no save step and no state of its own.
 */
import { useHapticsEnabled } from '#/design/buttons/haptic';
import { TitledPage } from '#/design/headers/TitledPage';
import { Card } from '#/design/surfaces/Card';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { setShakePref, useShakePref } from '#/features/reports/shake-pref';
import { CAN_FEEL_SHAKES } from '#/platform/acceleration';

/** How the app feels in the hand. Its colours follow the phone. */
export function AppearanceSection() {
  const [haptics, setHaptics] = useHapticsEnabled();
  const shakes = useShakePref();
  // The shake switch is left out where `CAN_FEEL_SHAKES` is false, since it would have no effect
  // there.
  return (
    <TitledPage title="Appearance" lead="Light or dark follows your phone's appearance setting.">
      <SectionTitle>Feel</SectionTitle>
      <Card>
        <SwitchRow
          icon="pulse-outline"
          title="Haptics"
          subtitle="Taps and buzzes when you approve, deny or pay"
          value={haptics}
          onValueChange={setHaptics}
        />
        {CAN_FEEL_SHAKES ? (
          <SwitchRow
            icon="phone-portrait-outline"
            title="Shake to report"
            subtitle="Shake your phone anywhere to report a problem"
            value={shakes}
            onValueChange={setShakePref}
          />
        ) : null}
      </Card>
    </TitledPage>
  );
}
