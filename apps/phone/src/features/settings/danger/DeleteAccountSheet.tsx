/*
 * Asks for the account's email and a proof, either a password or an emailed code, before it
 * deletes the account. Both the request for a code and the deletion go through attempt, which lets
 * one run at a time and turns a failure into text in the sheet. The checks on what was typed come
 * from deletion.ts. The sheet also warns about a data download that would be lost, which it looks
 * up on mount and whenever open changes.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { ErrorText } from '#/design/text/ErrorText';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { type DataExport, dataExportIn, hasExpired } from '#/features/settings/approvals/data-export';
import { trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { sendDeleteCode } from '#/state/lifecycle/account-actions';
import { deleteAccount } from '#/state/lifecycle/sign-out';
import { DELETE_ACCOUNT_WARNING, deleteAccountError, emailConfirms, proofIn } from './deletion';

/** Once the account is gone, the app shows the sign-in screen by itself. */
export function DeleteAccountSheet({ open, onClose }: { open: boolean; onClose: () => void }) {
  // May be undefined. emailConfirms then gives false whatever is typed, so the delete button keeps
  // its hint about missing fields.
  const email = useStore((state) => state.user?.email);
  const [typed, setTyped] = useState('');
  const [proof, setProof] = useState('');
  const [isCodeSent, setCodeSent] = useState(false);
  // One state for both actions: each button shows progress only for its own, but either action
  // disables them all.
  const [busy, setBusy] = useState<'code' | 'delete' | null>(null);
  const [error, setError] = useState<string | null>(null);
  const hasDownload = useHasDownload(open);

  // Runs one step at a time. A second tap while busy is dropped, and the error of the previous
  // attempt is cleared before the new one starts.
  async function attempt(what: 'code' | 'delete', step: () => Promise<unknown>) {
    if (busy) return;
    setBusy(what);
    setError(null);
    // A rejected step ends here as text, so the line that clears busy still runs and the user can
    // try again.
    await step().catch((failure) => setError(deleteAccountError(failure)));
    setBusy(null);
  }
  // Does nothing while a step runs, so the sheet can't be dismissed in the middle of a deletion.
  // The fields are emptied by hand because the component stays mounted after closing and would
  // otherwise keep the typed password.
  const close = () => {
    if (busy) return;
    setTyped('');
    setProof('');
    setError(null);
    onClose();
  };
  return (
    <Sheet
      open={open}
      onClose={close}
      title="Delete account"
      footer={
        <>
          <Button
            kind="danger"
            title="Delete my account"
            busy={busy === 'delete'}
            disabled={busy !== null}
            lack={emailConfirms(typed, email) && proof.trim() ? null : 'Fill in all fields first.'}
            onPress={() => void attempt('delete', () => deleteAccount(typed.trim(), proofIn(proof)))}
          />
          <Button kind="ghost" title="Cancel" disabled={busy !== null} onPress={close} />
        </>
      }
    >
      <View style={styles.body}>
        <Text style={type.body}>{DELETE_ACCOUNT_WARNING}</Text>
        <Live style={hasDownload ? undefined : styles.absent}>
          {hasDownload ? (
            <Text style={type.body}>Your data download will be deleted, too. Save it first.</Text>
          ) : null}
        </Live>
        <Field
          label={email ? verbatim(trf('Type {email} to confirm', { email })) : 'Email'}
          placeholder={verbatim(email ?? '')}
          keyboardType="email-address"
          autoComplete="off"
          value={typed}
          onChangeText={setTyped}
        />
        <Field
          label="Password, or the 6-digit code we email you"
          secureTextEntry
          autoComplete="off"
          value={proof}
          onChangeText={setProof}
        />
        <Button
          kind="secondary"
          size="md"
          title={isCodeSent ? 'Code sent. Send again' : 'Email me a code'}
          busy={busy === 'code'}
          disabled={busy !== null}
          onPress={() =>
            void attempt('code', async () => {
              // The label changes only after the sending has succeeded. If it rejects, the next
              // line is skipped and attempt shows the error.
              await sendDeleteCode();
              setCodeSent(true);
            })
          }
        />
        <ErrorText>{error}</ErrorText>
      </View>
    </Sheet>
  );
}

/** Whether the account's data were asked for, and can still be saved. Known before the sheet opens, nothing in it moves. */
function useHasDownload(open: boolean): boolean {
  // Null until the first answer arrives, which counts as no download.
  const [known, setKnown] = useState<DataExport | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it may have been asked for since the sheet was open last.
  useEffect(() => {
    // A failed lookup is ignored: it keeps what was known before, and the warning is only an extra
    // that must not block the deletion.
    ostrel.dataExport().then(
      (answer) => setKnown(dataExportIn(answer)),
      () => {},
    );
  }, [open]);
  // An export still being prepared counts as well, since it would be lost too. A ready one counts
  // only until it expires, which is checked again at each render.
  return known?.state === 'preparing' || (known?.state === 'ready' && !hasExpired(known));
}

/**
 * The body puts a gap between its children. Without the absolute position, the empty live region
 * would take part in that layout and leave a doubled gap where the warning would be.
 */
const styles = StyleSheet.create({ body: { gap: space(4) }, absent: { position: 'absolute' } });
