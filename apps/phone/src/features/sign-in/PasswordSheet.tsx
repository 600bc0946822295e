import { invalidFields, isRefusal, isRefused, OstrelApiError } from '@ruvo/client/calls/errors';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { notice } from '#/design/overlays/dialog';
import { Sheet } from '#/design/overlays/Sheet';
import { useOpening } from '#/design/overlays/useOpening';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';
import { getState, setState, useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { CODE_DIGITS, EmailCodeField } from './EmailCodeField';
import { ErrorLine } from './ErrorLine';
import { last, secret } from './field-props';
import { wordsOf } from './sign-in-error';
import { lackOfPassword, ODD_CODE } from './sign-in-form';

interface PasswordSheetProps {
  open: boolean;
  onClose: () => void;
  /** Why somebody is asked, when they didn't open it themselves. */
  lead?: Words;
  cancel?: Words;
}

type FieldName = 'current' | 'code' | 'password';

const ERROR_ID = 'new-password-error';

/** Undefined where another text wouldn't help. `proof` is the field that shows who it is. */
function fieldAtFault(failure: unknown, proof: FieldName): FieldName | undefined {
  if (isRefusal(failure, 401, 403)) return proof;
  if (!isRefusal(failure, 400, 422)) return undefined;
  const complaints = invalidFields(failure);
  return (['current', 'code'] as const).find((field) => complaints.includes(field)) ?? 'password';
}

const EMPTY = {
  current: '',
  password: '',
  code: null as string | null,
  testCode: undefined as string | undefined,
};

/** Sets the account's password. Whoever has one proves that it's them, by it or by an e-mailed code. */
export function PasswordSheet({ open, onClose, lead, cancel = 'Cancel' }: PasswordSheetProps) {
  const hasPassword = useStore((state) => state.user?.hasPassword ?? false);
  const email = useStore((state) => state.user?.email);
  const [{ current, password, code, testCode }, setForm] = useState(EMPTY);
  const [asksProof, setAsksProof] = useState(false);
  const [busy, setBusy] = useState<'save' | 'code' | null>(null);
  const [error, setError] = useState<{ text: Words; field?: FieldName }>();
  /** The answer to it got lost, so it may be the account's password by now. */
  const [unsure, setUnsure] = useState<string>();
  useOpening(open, () => {
    setForm(EMPTY);
    setAsksProof(false);
    setError(undefined);
  });
  const edit = (change: Partial<typeof EMPTY>) => setForm((form) => ({ ...form, ...change }));
  const lack = code === null || code.length === CODE_DIGITS ? lackOfPassword(password) : ODD_CODE;

  async function attempt(what: 'save' | 'code', step: () => Promise<unknown>, otherwise: string) {
    if (busy) return;
    setBusy(what);
    setError(undefined);
    try {
      await step();
    } catch (failure) {
      if (failure instanceof OstrelApiError && failure.code === 'reauth_required') setAsksProof(true);
      const field = what === 'save' ? fieldAtFault(failure, code === null ? 'current' : 'code') : undefined;
      setError({ text: wordsOf(failure, otherwise), field });
    }
    setBusy(null);
  }
  const sendCode = () =>
    void attempt(
      'code',
      async () => {
        const { devCode } = await ostrel.sendReauthCode('password');
        edit({ code: '', testCode: devCode });
      },
      "Couldn't send a code. Try again.",
    );
  const save = () => {
    if (lack) return;
    void attempt(
      'save',
      async () => {
        const proof = code === null ? { ...(hasPassword && current && { current }) } : { code };
        const user = await ostrel.setPassword(password, proof).catch((failure) => {
          const isUnclear = !isRefused(failure);
          if (isUnclear) setUnsure(password);
          const current = isUnclear ? password : unsure;
          if (current === undefined) throw failure;
          // No password can be read back: one that holds already proves itself.
          return ostrel.setPassword(password, { current }).catch(() => Promise.reject(failure));
        });
        // While somebody signs in, nobody is signed in yet.
        if (getState().user) setState({ user });
        onClose();
        void notice(
          hasPassword ? 'Password changed' : 'Password set',
          'You can now sign in with it on any device.',
        );
      },
      "Couldn't save your password. Try again.",
    );
  };

  const errorOf = (field: FieldName) =>
    error?.field === field ? { id: ERROR_ID, text: error.text } : undefined;
  const ownLead = hasPassword
    ? 'Choose a new password for signing in on any device.'
    : 'Set a password to sign in without an email code.';
  return (
    <Sheet
      open={open}
      onClose={() => busy || onClose()}
      title={hasPassword ? 'Change password' : 'Set a password'}
      footer={
        <>
          <Button
            title="Save password"
            busy={busy === 'save'}
            disabled={busy !== null}
            lack={lack}
            onPress={save}
          />
          <Button
            title={cancel}
            kind="ghost"
            disabled={busy !== null}
            onPress={onClose}
            style={styles.later}
          />
        </>
      }
    >
      <View style={styles.body}>
        <Text style={type.body}>{lead ?? ownLead}</Text>
        {code === null && hasPassword ? (
          <Field
            label="Current password"
            formError={errorOf('current')}
            value={current}
            onChangeText={(typed) => edit({ current: typed })}
            {...secret(false)}
          />
        ) : null}
        {code === null ? null : (
          <EmailCodeField
            label={email ? verbatim(trf('Code sent to {email}', { email })) : 'Code from your email'}
            value={code}
            testCode={testCode}
            formError={errorOf('code')}
            onChange={(typed) => edit({ code: typed })}
            onSubmit={save}
          />
        )}
        {code !== null || hasPassword || asksProof ? (
          <Button
            kind="secondary"
            size="md"
            title={code === null ? 'Use an email code instead' : 'Send a new code'}
            busy={busy === 'code'}
            disabled={busy !== null}
            onPress={sendCode}
          />
        ) : null}
        <Field
          label="New password"
          formError={errorOf('password')}
          placeholder="At least 8 characters"
          value={password}
          onChangeText={(typed) => edit({ password: typed })}
          {...secret(true)}
          {...last(save)}
        />
        <ErrorLine id={ERROR_ID} busy={busy !== null}>
          {error?.text}
        </ErrorLine>
      </View>
    </Sheet>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    body: { gap: space(4) },
    later: { marginTop: space(1) },
  }),
);
