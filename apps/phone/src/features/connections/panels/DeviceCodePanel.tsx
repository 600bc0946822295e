/*
 * Shows the code to enter at the service, and below it whatever fits the flow's phase. The panel
 * only reads the phase; the flow does the asking and changes it. Closing and trying again go
 * straight to the host.
 */
import { StyleSheet } from 'react-native';
import { useStore } from 'zustand';
import { useCopy } from '#/design/buttons/useCopy';
import { Pill } from '#/design/status/Pill';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font } from '#/design/theme';
import { themed } from '#/design/themed';
import type { DeviceCodeFlow } from '#/features/connections/flows/device-code-flow';
import { openPage } from '#/features/connections/open-link';
import { trf } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';
import { useSecretInSight } from '#/state/secret-in-sight';
import { CancelButton, PanelButton, PanelButtons, WaitingRow } from './PanelButtons';
import { look } from './panel-look';

/**
 * One minute, handed to useCopy along with the code.
 */
const COPIED_MS = 60_000;

export function DeviceCodePanel({ flow: { start, host, phase: flowPhase } }: { flow: DeviceCodeFlow }) {
  const { userCode, verificationUri } = start;
  const phase = useStore(flowPhase);
  const [copied, copy] = useCopy(userCode, COPIED_MS);
  // The code counts as a secret only while it can still be used: "connected", "expired" and
  // "refused" all end this.
  useSecretInSight(phase === 'waiting');
  // Copying is awaited first, because the page opens over the app and the code should be ready to
  // paste by then. If the address isn't a safe page, openPage does nothing and the press only
  // copies.
  const copyAndOpen = async () => {
    await copy();
    openPage(verificationUri);
  };
  // Each phase shows one line of news. "waiting" has its cancel in that row, "expired" and
  // "refused" get buttons of their own, and "connected" has none, since the flow finishes by
  // itself after CONNECTED_MS.
  return (
    <>
      <Text style={look.text}>
        {verbatim(trf('Enter this code on the {name} page:', { name: serviceName(host.card) }))}
      </Text>
      <Text selectable maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.code}>
        {verbatim(userCode)}
      </Text>
      {phase === 'waiting' ? (
        <PanelButton
          icon="copy-outline"
          title={copied ? 'Copied. Opening…' : 'Copy & Open'}
          onPress={() => void copyAndOpen()}
        />
      ) : null}
      <Live style={look.news}>
        {phase === 'connected' ? <Pill tone="ok" label="Connected" /> : null}
        {phase === 'expired' ? <Pill tone="bad" label="Code expired. Start again." /> : null}
        {phase === 'refused' ? <Pill tone="bad" label="Not connected" /> : null}
        {phase === 'waiting' ? <WaitingRow label="Waiting for you to approve" onCancel={host.close} /> : null}
      </Live>
      {phase === 'expired' || phase === 'refused' ? (
        <PanelButtons>
          <CancelButton onPress={host.close} />
          <PanelButton title="Try again" onPress={host.retry} />
        </PanelButtons>
      ) : null}
    </>
  );
}

/**
 * Tabular figures give all digits the same width, which keeps the large code evenly spaced.
 */
const styles = themed(() =>
  StyleSheet.create({
    code: {
      fontSize: 32,
      lineHeight: 40,
      fontWeight: '800',
      letterSpacing: 4,
      fontVariant: ['tabular-nums'],
      fontFamily: font.text,
      textAlign: 'center',
      color: colors.text,
    },
  }),
);
