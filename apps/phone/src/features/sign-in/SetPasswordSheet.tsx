/*
 * Asks for a new password and saves it to the account. The button and the keyboard's submit key
 * both call `save`, which sends the password, puts the returned user into the account store and
 * closes the sheet. After a failure the sheet stays open with the typed password and an error,
 * ready for another attempt.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { ErrorLine } from './ErrorLine';
import { last, secret } from './field-props';
import { wordsOf } from './sign-in-error';
import { lackOfPassword } from './sign-in-form';

interface SetPasswordSheetProps {
  open: boolean;
  onClose: () => void;
}

/** For an account that has just lost a password which its owner may never have chosen. */
export function SetPasswordSheet({ open, onClose }: SetPasswordSheetProps) {
  const [password, setPassword] = useState('');
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<Words>();
  // lackOfPassword returns null when nothing is lacking, so null means that the password may be
  // sent.
  const isReady = lackOfPassword(password) === null;

  const save = async () => {
    // The disabled button alone isn't enough: the field's submit key calls this as well, with a
    // password that may still be too short or while a request is under way.
    if (busy || !isReady) return;
    setBusy(true);
    setError(undefined);
    // Taken before the request, so it belongs to the account that asked. Taken after the await, it
    // could belong to whichever account is current by then.
    const account = accountSignal();
    try {
      const user = await ostrel.setPassword(password);
      // If the signal was aborted in the meantime, the reply is about an account that is no longer
      // current, and its user must not overwrite the one in the store.
      if (!account.aborted) setState({ user });
      toast('Saved');
      onClose();
    } catch (failure) {
      setError(wordsOf(failure, "Couldn't save your password. Try again."));
    }
    // Stands after the try block, so that success and failure both end the busy state.
    setBusy(false);
  };

  // While busy, a dismissal of the sheet is ignored and "Not now" is disabled. The field and the
  // ErrorLine use the same id, new-password-error, which ties the message to its field.
  return (
    <Sheet
      open={open}
      onClose={() => busy || onClose()}
      title="Set a password"
      footer={
        <>
          <Button title="Save password" busy={busy} disabled={!isReady} onPress={() => void save()} />
          <Button title="Not now" kind="ghost" disabled={busy} onPress={onClose} style={styles.later} />
        </>
      }
    >
      <View style={styles.body}>
        <Text style={type.body}>
          For your security we removed the password that was set before this email was confirmed. Choose a new
          one, or keep signing in with email codes.
        </Text>
        <Field
          label="New password"
          formError={error ? { id: 'new-password-error', text: error } : undefined}
          placeholder="At least 8 characters"
          value={password}
          onChangeText={setPassword}
          {...secret(true)}
          {...last(() => void save())}
        />
        <ErrorLine id="new-password-error" busy={busy}>
          {error}
        </ErrorLine>
      </View>
    </Sheet>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    body: { gap: space(4), paddingHorizontal: space(1) },
    later: { marginTop: space(1) },
  }),
);
