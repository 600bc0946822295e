/*
 * Tells whether payments can be approved on this phone and offers what can be done about it. It
 * keeps no state and draws what usePhoneKey returned to the screen above, which uses the same
 * object to turn the key on after a card is added. The two buttons don't exclude each other: after
 * a failure that asks for a new sign-in, both may show.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { Card } from '#/design/surfaces/Card';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { ErrorText } from '#/design/text/ErrorText';
import { space } from '#/design/theme';
import { REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { SignOutButton } from '#/features/payments/SignOutButton';
import { noBiometrics } from '#/platform/biometrics';
import type { usePhoneKey } from './usePhoneKey';

export function PhoneKeyCard({ isReady, isBusy, failure, turnOn }: ReturnType<typeof usePhoneKey>) {
  // The failure is recognised by its wording, so REAUTH_TEXT has to arrive here unchanged for the
  // sign-out button to appear.
  const mustSignIn = failure === REAUTH_TEXT;
  // Only an exact false counts, so no button shows while the state isn't known. If noBiometrics
  // holds a text, that text takes the subtitle and the button stays away.
  const canTurnOn = isReady === false && noBiometrics === null;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <IconTile icon="finger-print" />
        <RowTexts
          title={isReady ? 'Fingerprint / Face ID approval is on' : 'Payment approval is off'}
          subtitle={
            isReady
              ? 'Every payment needs a hold plus your fingerprint or face. Voice can never approve.'
              : (noBiometrics ?? 'Turn it on to approve payments from this phone.')
          }
        />
      </View>
      <ErrorText>{failure}</ErrorText>
      {canTurnOn || mustSignIn ? (
        <View style={styles.buttons}>
          {mustSignIn ? <SignOutButton kind="ghost" title="Sign out" /> : null}
          {canTurnOn ? (
            <Button
              kind="secondary"
              size="md"
              icon="finger-print"
              title="Turn on"
              busy={isBusy}
              onPress={turnOn}
            />
          ) : null}
        </View>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  head: { flexDirection: 'row', gap: space(3) },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
});
