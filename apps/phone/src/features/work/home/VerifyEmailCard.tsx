/*
 * Confirms the user's email address in two steps: it asks for a code to be sent, then checks the
 * one typed in. `isSent` picks the step, and with it the subtitle, the code field and the buttons.
 * Both actions go through one `useDoing`, which supplies the busy state and the error text. Either
 * can end in `onVerified`, where the caller loads whatever the confirmed address opens up.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { useKeptState } from '#/design/kept-with-screen';
import { ErrorText } from '#/design/text/ErrorText';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { CODE_DIGITS, EmailCodeField } from '#/features/sign-in/EmailCodeField';
import { trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { sendVerifyEmailCode, verifyEmail } from '#/state/lifecycle/account-actions';
import { useDoing } from '#/state/useDoing';

/**
 * `reason` picks the text before a code is sent; from then on `sent` replaces both. `{email}` is
 * filled in by `trf`.
 */
const SUBTITLES = {
  sent: 'Enter the 6-digit code we sent to {email}.',
  accept: "Invites only open for a confirmed address. We'll email a code to {email}.",
  invites: 'Confirm {email} to see the invites sent to it.',
};

interface VerifyEmailCardProps {
  /** What its user wants: to see their invites, or to accept one. */
  reason?: 'invites' | 'accept';
  onVerified: () => Promise<unknown>;
}

/**
 * Compares with `false` on purpose: while there is no user, or the field is missing, nobody is
 * asked to confirm anything.
 */
export const useNeedsEmailVerify = () => useStore((state) => state.user?.emailVerified === false);

export function VerifyEmailCard({ reason = 'invites', onVerified }: VerifyEmailCardProps) {
  const email = useStore((state) => state.user?.email ?? '');
  // Goes through `useKeptState`, while the typed code below is plain component state and is gone
  // once the card unmounts.
  const [isSent, setSent] = useKeptState('code sent', false);
  const [code, setCode] = useState('');
  const [testCode, setTestCode] = useState<string>();
  const { doing, error, run } = useDoing<'send' | 'confirm'>();
  // Covers both actions, so no new code can be requested from the button while a confirmation is
  // running.
  const busy = doing !== null;

  const send = () =>
    run('send', async () => {
      const { verified, devCode } = await sendVerifyEmailCode();
      // The address may turn out to be confirmed already. Then there is no code to enter, and the
      // card goes straight to the caller's follow-up.
      if (verified) return onVerified();
      setSent(true);
      // Digits typed for an earlier code are cleared. This comes after the request, so a failed
      // one leaves the field as it was.
      setCode('');
      setTestCode(devCode);
    });
  const confirm = () =>
    run('confirm', async () => {
      // If this throws, neither the success haptic nor `onVerified` runs.
      await verifyEmail(code);
      void haptic.success();
      // Awaited, so the action lasts until the caller's follow-up is through, and a failure there
      // belongs to this action too.
      await onVerified();
    });

  return (
    <Card style={styles.card}>
      <CardHead
        icon="mail-outline"
        title="Confirm your email"
        subtitle={verbatim(trf(SUBTITLES[isSent ? 'sent' : reason], { email }))}
        lines={4}
      />
      {isSent ? (
        <View>
          <EmailCodeField
            label="Code¦email"
            value={code}
            testCode={testCode}
            onChange={setCode}
            onSubmit={() => void confirm()}
          />
        </View>
      ) : null}
      <ErrorText>{error}</ErrorText>
      <View style={styles.buttons}>
        {isSent ? (
          <>
            <Button
              kind="ghost"
              size="sm"
              title="Send a new code"
              disabled={busy}
              onPress={() => void send()}
            />
            <Button
              size="sm"
              title="Confirm"
              busy={busy}
              lack={code.length === CODE_DIGITS ? null : 'Enter the 6-digit code from the email.'}
              onPress={() => void confirm()}
            />
          </>
        ) : (
          <Button size="sm" title="Email me a code" busy={busy} onPress={() => void send()} />
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
});
