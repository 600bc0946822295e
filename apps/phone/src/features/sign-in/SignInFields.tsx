/*
 * Renders one form in all its shapes: mode and isCodeSent decide which fields exist, and stepOf
 * names the button for the step that comes next. The fields keep no text of their own; each change
 * goes through `edit` and comes back in `form`. The keyboard's return key walks from field to
 * field, and the last one calls the same `submit` as the button.
 */
import { useRef } from 'react';
import { Linking, StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import type { TextInputHandle } from '#/design/fields/TextInput';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { EXAMPLE_EMAIL } from '#/i18n/examples';
import { trf } from '#/i18n/lookup';
import { buildConfig } from '#/platform/build-config';
import { ErrorLine } from './ErrorLine';
import { last, next, secret } from './field-props';
import type { FieldName } from './sign-in-error';
import { isCodeSent, lackOf, type Step, stepOf } from './sign-in-form';
import type { SignInControls } from './useSignIn';

/**
 * Keyed by step and not by mode, because one mode can pass through several steps, such as asking
 * for a code and then checking it.
 */
const SUBMIT: Record<Step, string> = {
  login: 'Sign in',
  signup: 'Create account',
  sendCode: 'Email me a code',
  verifyCode: 'Verify code',
  resetPassword: 'Set password and sign in',
};

/**
 * One id is enough, since there is a single failure at a time and a single ErrorLine that shows
 * it.
 */
const ERROR_ID = 'sign-in-error';

/**
 * Gives the error only to the field that the failure names. A failure that names none of the shown
 * fields marks nothing, but its text still appears in the ErrorLine.
 */
const errorOf = (field: FieldName, { failure }: SignInControls) =>
  failure?.field === field ? { id: ERROR_ID, text: failure.text } : undefined;

/** The fields of the present form, what went wrong with them, and the button that sends them. */
export function SignInFields({ signIn }: { signIn: SignInControls }) {
  const { form, busy, failure, edit, submit } = signIn;
  const { mode, email, password, name } = form;
  const emailField = useRef<TextInputHandle>(null);
  const passwordField = useRef<TextInputHandle>(null);
  // Once a code is sent, the email can't be edited, because the code went to that address. "Use a
  // different email" in CodePart is the way to another one.
  const codeWasSent = isCodeSent(form);
  const isNew = mode === 'signup';
  // Covers the `password` of the form. A reset has its own `newPassword`, asked for in CodePart
  // together with the code.
  const hasPassword = isNew || mode === 'signin';

  // In signin mode the return key goes from email to password and then submits. In code and reset
  // mode there is no password field here, so the email field submits by itself. The name is asked
  // for at signup, and in code mode only after the code was sent.
  return (
    <View role="form">
      {isNew || (mode === 'code' && codeWasSent) ? (
        <Field
          label="Name¦person"
          formError={errorOf('name', signIn)}
          placeholder="Your name"
          value={name}
          onChangeText={(text) => edit({ name: text })}
          autoCapitalize="words"
          autoComplete="name"
          maxLength={80}
          {...next(emailField)}
        />
      ) : null}
      <Field
        ref={emailField}
        label="Email"
        formError={errorOf('email', signIn)}
        placeholder={EXAMPLE_EMAIL}
        value={email}
        onChangeText={(text) => edit({ email: text })}
        keyboardType="email-address"
        autoComplete="email"
        editable={!codeWasSent}
        style={codeWasSent && styles.settled}
        {...(hasPassword ? next(passwordField) : last(submit))}
      />
      {hasPassword ? (
        <Field
          ref={passwordField}
          label="Password"
          formError={errorOf('password', signIn)}
          placeholder={isNew ? 'At least 8 characters' : 'Password'}
          value={password}
          onChangeText={(text) => edit({ password: text })}
          {...secret(isNew)}
          {...last(submit)}
        />
      ) : null}
      {mode === 'signin' ? (
        <Button
          title="Forgot password?"
          kind="ghost"
          size="sm"
          onPress={() => signIn.switchMode('reset')}
          style={styles.forgot}
        />
      ) : null}
      {codeWasSent ? <CodePart signIn={signIn} /> : null}
      <ErrorLine id={ERROR_ID} busy={busy}>
        {failure?.text}
      </ErrorLine>
      {failure?.update ? (
        <Button
          title="Update Ruvo AI"
          kind="secondary"
          onPress={() => void Linking.openURL(buildConfig.updateUrl ?? '').catch(() => {})}
          style={styles.update}
        />
      ) : null}
      <Button
        title={SUBMIT[stepOf(form)]}
        onPress={submit}
        busy={busy}
        lack={lackOf(form)}
        style={styles.submit}
      />
    </View>
  );
}

/**
 * The part of the form that exists only after a code was sent. It mounts at that moment, so
 * autoFocus puts the cursor in the code field right away. Both buttons below are disabled while
 * busy, so neither a new code nor another email can cut across a running submit.
 */
function CodePart({ signIn }: { signIn: SignInControls }) {
  const { form, busy, edit, submit } = signIn;
  const { mode, code, newPassword, resent, stagingCode } = form;
  const newPasswordField = useRef<TextInputHandle>(null);
  // A reset needs two entries, so the return key leads from the code to the new password, and that
  // one submits. Otherwise the code field submits directly. Errors for 'password' can mark the new
  // password field, as the ordinary password field is absent in this mode.
  const isReset = mode === 'reset';
  // Trimmed for the sentence only; the form keeps the text as it was typed.
  const email = form.email.trim();
  return (
    <>
      <Text aria-live="polite" style={styles.note}>
        {verbatim(
          resent
            ? trf('We sent a new code to {email}. Earlier codes no longer work.', { email })
            : trf('We sent a 6-digit code to {email}.', { email }),
        )}
      </Text>
      <Field
        label="Code from your email"
        formError={errorOf('code', signIn)}
        placeholder="123456"
        value={code}
        onChangeText={(text) => edit({ code: text })}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        autoFocus
        {...(isReset ? next(newPasswordField) : last(submit))}
      />
      {stagingCode ? (
        <Text style={styles.note}>{verbatim(trf('Staging code: {code}', { code: stagingCode }))}</Text>
      ) : null}
      {isReset ? (
        <Field
          ref={newPasswordField}
          label="New password"
          formError={errorOf('password', signIn)}
          placeholder="At least 8 characters"
          value={newPassword}
          onChangeText={(text) => edit({ newPassword: text })}
          {...secret(true)}
          {...last(submit)}
        />
      ) : null}
      <View style={styles.codeWays}>
        <Button
          title="Use a different email"
          kind="ghost"
          size="sm"
          disabled={busy}
          onPress={signIn.changeEmail}
        />
        <Button title="Send a new code" kind="ghost" size="sm" disabled={busy} onPress={signIn.resendCode} />
      </View>
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    // Its text ends where the field does.
    forgot: { alignSelf: 'flex-end', marginTop: -space(2), marginEnd: -space(3) },
    // No place to write in any more.
    settled: { color: colors.textDim, backgroundColor: 'transparent', borderColor: colors.border },
    note: { ...type.small, marginBottom: space(3) },
    codeWays: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', marginBottom: space(3) },
    submit: { marginTop: space(2) },
    update: { marginBottom: space(2) },
  }),
);
