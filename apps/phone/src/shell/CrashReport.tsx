/*
 * Offers to send a report about a crash, and two ways by hand once sending has failed. One status
 * drives what is shown: idle, sending, then sent or failed. Both the sending and the ways by hand
 * build the report through `reportOf` with the same id, so they describe the same crash. A failed
 * report can be sent again with the same button.
 */
import { newId } from '@ruvo/client/transcript/new-id';
import { useState } from 'react';
import { Linking, StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { CheckMark } from '#/design/icons/CheckMark';
import { easeLayout } from '#/design/motion/ease-layout';
import { toast } from '#/design/overlays/toast';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { deviceFacts } from '#/features/reports/device-facts';
import { buildReport, mailtoUrl, reportText, toPayload } from '#/features/reports/report';
import { copyText } from '#/platform/clipboard';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { crashNote } from './crash-note';

export interface Crash {
  /** The boundary's. */
  name: string;
  error: Error;
  componentStack: string;
}

/** Nothing leaves the device unless the person sends it. */
export function CrashReport(crash: Crash) {
  // Made once for as long as this stays mounted, so a second try carries the id of the first.
  const [id] = useState(() => newId('rep'));
  const [status, setStatus] = useState<'idle' | 'sending' | 'sent' | 'failed'>('idle');

  // Never rejects: a failure is logged and ends in the status, which brings up the other ways.
  const send = async () => {
    setStatus('sending');
    try {
      await ostrel.sendFeedback(id, toPayload(reportOf(id, crash)));
      setStatus('sent');
    } catch (error) {
      console.error('[app] crash report not sent', error);
      easeLayout();
      setStatus('failed');
    }
  };

  // Nothing leads on from here: the button is gone, so a report that got through isn't sent twice.
  if (status === 'sent') {
    return (
      <View role="status" style={styles.sent}>
        <CheckMark />
        <Text style={type.small}>Thanks. We got the report.</Text>
      </View>
    );
  }
  const sending = status === 'sending';
  return (
    <>
      <Button title={sending ? 'Sending…' : 'Report'} kind="ghost" busy={sending} onPress={send} />
      {status === 'failed' ? <ByHand report={() => reportOf(id, crash)} /> : null}
    </>
  );
}

/**
 * Builds the report anew at each call, so the device facts and the sign-in state are those of the
 * press, not of the crash. The boundary's name serves as the screen: 'settings' becomes
 * '/settings', while '/settings' stays as it is.
 */
const reportOf = (id: string, { name, error, componentStack }: Crash) =>
  buildReport(id, crashNote(name, error, componentStack), undefined, {
    ...deviceFacts(),
    online: true,
    screen: name.startsWith('/') ? name : `/${name}`,
    signedIn: getState().signedIn,
    instanceStatus: null,
  });

/** The other ways in which a report can reach us. */
function ByHand({ report }: { report: () => ReturnType<typeof reportOf> }) {
  // Starts over with each failure, since another try at sending takes this component away.
  const [copied, setCopied] = useState(false);
  return (
    <>
      <Text role="alert" style={styles.failure}>
        Couldn't send the report. Copy the details or email them to us instead.
      </Text>
      <Button
        title={copied ? 'Copied' : 'Copy details'}
        kind="secondary"
        onPress={() =>
          copyText(reportText(report())).then(
            () => setCopied(true),
            () => toast("Couldn't copy the details.", 'alert-circle'),
          )
        }
      />
      <Button
        title="Email instead"
        kind="ghost"
        onPress={() => Linking.openURL(mailtoUrl(report())).catch(() => {})}
      />
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    sent: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: space(2),
      minHeight: 44,
    },
    failure: { ...type.small, color: colors.dangerText, textAlign: 'center' },
  }),
);
