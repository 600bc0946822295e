/*
 * Lets a user with a password confirm the email address by a code. Pressing the row opens the
 * sheet and sends a code; confirming checks it, reloads the invites, closes the sheet and says so.
 * One useDoing covers both actions, so the buttons are disabled while either of them runs and the
 * sheet shows one error text.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { notice } from '#/design/overlays/dialog';
import { Sheet } from '#/design/overlays/Sheet';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { CODE_DIGITS, EmailCodeField } from '#/features/sign-in/EmailCodeField';
import { refreshInvites } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { sendVerifyEmailCode, verifyEmail } from '#/state/lifecycle/account-actions';
import { useDoing } from '#/state/useDoing';

/** Whoever has a password, but never showed that the address is theirs, can do so here. */
export function VerifyEmailRow() {
  const user = useStore((state) => state.user);
  const [isOpen, setOpen] = useState(false);
  const [code, setCode] = useState('');
  // Holds the devCode of the last sending and is passed to the code field; it is undefined when
  // the answer has none.
  const [testCode, setTestCode] = useState<string>();
  const { doing, error, run } = useDoing<'send' | 'confirm'>();

  // The sheet can't be dismissed during a confirmation, whose result is shown in it. While a code
  // is being sent it may be closed.
  const close = () => doing === 'confirm' || setOpen(false);
  const send = () => {
    // Drops digits typed for an earlier code, since "Send a new code" comes through here as well.
    // The sheet opens before the request, so a failed sending has a place to show its error.
    setCode('');
    setOpen(true);
    void run(
      'send',
      async () => {
        const { verified, devCode } = await sendVerifyEmailCode();
        setTestCode(devCode);
        // The server can answer that the address is already confirmed. Then no code is needed: the
        // sheet closes again and the invites are loaded as after a confirmation.
        if (!verified) return;
        setOpen(false);
        void refreshInvites();
      },
      "Couldn't send a code. Try again.",
    );
  };
  const confirm = () =>
    void run(
      'confirm',
      async () => {
        // If this throws, nothing below runs: the sheet stays open with the typed digits, ready to
        // be corrected.
        await verifyEmail(code);
        // Only a confirmed address hears who invited it.
        void refreshInvites();
        setOpen(false);
        void notice('Email confirmed', 'You can always sign in with your password or an email code.');
      },
      "Couldn't confirm your email. Try again.",
    );

  // The card is shown only when emailVerified is exactly false, so a missing user or an unknown
  // value doesn't bring it up. The Sheet stands outside that condition, so it isn't torn down
  // together with the card once the address counts as confirmed.
  return (
    <>
      {user?.emailVerified === false && user.hasPassword ? (
        <Card style={{ marginTop: space(3) }}>
          <Row
            icon="mail-unread-outline"
            title="Confirm your email"
            subtitle="So you can always sign in with your password. We'll email you a code."
            onPress={send}
          />
        </Card>
      ) : null}
      <Sheet
        open={isOpen}
        onClose={close}
        title="Confirm your email"
        footer={
          <>
            <Button
              title="Confirm"
              busy={doing === 'confirm'}
              disabled={doing !== null}
              lack={code.length === CODE_DIGITS ? null : 'Enter the 6-digit code from the email.'}
              onPress={confirm}
            />
            <Button kind="ghost" title="Send a new code" disabled={doing !== null} onPress={send} />
          </>
        }
      >
        <View style={styles.body}>
          <Text style={type.body}>
            {verbatim(trf('Enter the 6-digit code we sent to {email}.', { email: user?.email ?? '' }))}
          </Text>
          <EmailCodeField
            label="Code¦email"
            value={code}
            testCode={testCode}
            onChange={setCode}
            onSubmit={confirm}
          />
          <ErrorText>{error}</ErrorText>
        </View>
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({ body: { gap: space(4) } });
