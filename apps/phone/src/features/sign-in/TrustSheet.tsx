/*
 * Asks for consent before the app connects to a discovered server. It shows the host, a warning if
 * the connection is insecure, the other hosts the server uses and a hint if it still needs setup.
 * It does no work itself: Connect, Back and dismissal go to the caller, which also owns `busy` and
 * `error`. Only the consent to the other hosts is kept here.
 */
import type { ServerDiscovery } from '@ruvo/client/servers/server-discovery';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Toggle } from '#/design/fields/Toggle';
import { Sheet } from '#/design/overlays/Sheet';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ErrorLine } from './ErrorLine';
import { hostOf } from './server-words';

interface TrustSheetProps {
  server: ServerDiscovery;
  open: boolean;
  busy: boolean;
  /**
   * The caller's one error text, already put into words; undefined when there is nothing to
   * report.
   */
  error: string | undefined;
  onClose: () => void;
  onConnect: () => void;
  onBack: () => void;
}

/**
 * Used twice below, as visible text and as the label of the toggle. The visible one is hidden from
 * screen readers, which would otherwise read the sentence twice.
 */
const TRUST_OTHERS = 'I trust these addresses too';

/** Lists what somebody is about to trust with everything they tell the assistant. */
export function TrustSheet({ server, open, busy, error, onClose, onConnect, onBack }: TrustSheetProps) {
  // Begins as false for each discovery, because ServerPicker clears its answer first and so
  // unmounts this sheet. Keeping the sheet mounted across servers would carry consent for one list
  // of hosts over to another.
  const [trustsOthers, setTrustsOthers] = useState(false);
  const { origin, insecure, otherHosts, needsSetup } = server;
  // Decides whether consent is needed. With no other hosts Connect lacks nothing from the start;
  // with two, both are listed and one toggle covers them together, and until it is on, Connect is
  // given the reason why it can't go ahead.
  const hasOthers = otherHosts.length > 0;
  // `insecure` and `needsSetup` only add text; neither holds Connect back. Back is disabled while
  // busy, so the sheet isn't left in the middle of connecting.
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="Trust this server?"
      footer={
        <>
          <Button
            title="Connect"
            busy={busy}
            lack={hasOthers && !trustsOthers ? 'First say that you trust these addresses too.' : null}
            onPress={onConnect}
          />
          <Button title="Back" kind="ghost" disabled={busy} onPress={onBack} style={styles.back} />
        </>
      }
    >
      <View style={styles.body}>
        <Text role="heading" aria-level={3} style={type.heading}>
          {verbatim(hostOf(origin))}
        </Text>
        <Text style={type.body}>
          Your password, messages and files will go to this server. Continue only if you know who runs it.
        </Text>
        {insecure ? (
          <Text style={styles.warning}>
            This connection isn’t encrypted. Anyone on the same network could read it. Use it only on a
            network you trust.
          </Text>
        ) : null}
        {hasOthers ? (
          <View>
            <Text style={type.body}>This server also uses these addresses:</Text>
            {otherHosts.map((host) => (
              <Text key={host} style={type.heading}>
                {verbatim(host)}
              </Text>
            ))}
            <View style={styles.others}>
              <Text aria-hidden style={[type.body, { flex: 1 }]}>
                {TRUST_OTHERS}
              </Text>
              <Toggle label={TRUST_OTHERS} value={trustsOthers} onValueChange={setTrustsOthers} />
            </View>
          </View>
        ) : null}
        {needsSetup ? (
          <Text style={type.body}>
            This server isn’t set up yet. Open its setup link in a browser first, then sign in here.
          </Text>
        ) : null}
        <ErrorLine busy={busy}>{error}</ErrorLine>
      </View>
    </Sheet>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    body: { gap: space(3) },
    warning: {
      ...type.body,
      color: colors.warnText,
      padding: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.warnSoft,
    },
    others: { flexDirection: 'row', alignItems: 'center', gap: space(3), marginTop: space(2) },
    back: { marginTop: space(1) },
  }),
);
