import { OstrelApiError } from '@ruvo/client/calls/errors';
import { isFullEmail } from '@ruvo/client/sign-in/email';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useKeepScreens } from '#/design/keep-screens';
import { DURATION } from '#/design/motion/motion';
import { onBackButton } from '#/platform/back-button';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { useOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { isSelfHosted } from '#/state/connection/server-choice';
import { afterSignIn } from '#/state/lifecycle/boot';
import { type BrowserSignIn, signInWithGoogle, signInWithSso } from './browser-sign-in';
import { type SignInFailure, signInError } from './sign-in-error';
import {
  codeOf,
  codeSent,
  EMPTY_FORM,
  emailOf,
  forgetCode,
  hasToWait,
  isCodeSent,
  lackOf,
  type Mode,
  nameFor,
  type SignInForm,
  stepOf,
  switchMode,
} from './sign-in-form';
import { forgetNotes } from './sign-in-notes';
import { useKeptForm } from './useKeptForm';
import { wayOn } from './wanted-place';

/** What an action came to: a way in, or a form that goes on. */
type Outcome = 'signedIn' | 'signedUp' | 'stay';

/** The sign-in screen's form, and what its buttons do. */
export function useSignIn() {
  const [form, setForm] = useKeptForm();
  const [busy, setBusy] = useState(false);
  const [failure, setFailure] = useState<(SignInFailure & { mode: Mode }) | null>(null);
  const [passwordOffer, setPasswordOffer] = useState<{ end: () => void } | null>(null);
  const googleOffered = useGoogleOffered();
  const email = emailOf(form);
  // Who fetches a code from their mailbox must find the form as they left it.
  useKeepScreens(busy || form !== EMPTY_FORM);

  const offerPassword = () => new Promise<void>((resolve) => setPasswordOffer({ end: resolve }));

  const fail = (reason: unknown): Outcome => {
    setFailure({ ...signInError(reason, form.mode === 'signup'), mode: form.mode });
    return 'stay';
  };

  const run = async (action: () => Promise<Outcome>, isLast = false): Promise<void> => {
    setBusy(true);
    setFailure(null);
    try {
      const outcome = await action();
      // Stays busy on its way out: at rest the screen would send the signed-in user home.
      if (outcome !== 'stay' && (await enter(outcome === 'signedUp', offerPassword))) return;
    } catch (error) {
      const needsSso = error instanceof OstrelApiError && error.code === 'sso_required';
      if (needsSso && !isLast) return run(singleSignOn, true);
      fail(error);
    }
    setBusy(false);
  };

  const sendCode = async (resent: boolean): Promise<Outcome> => {
    const { devCode } = await ostrel.magicStart(email);
    setForm((current) => codeSent(current, email, { devCode, resent }));
    return 'stay';
  };

  const submit = async (): Promise<Outcome> => {
    const code = codeOf(form);
    switch (stepOf(form)) {
      case 'login':
        await ostrel.login(email, form.password);
        return 'signedIn';
      case 'signup':
        await ostrel.signup(email, form.password, nameFor(form));
        return 'signedUp';
      case 'sendCode':
        return sendCode(false);
      case 'verifyCode':
        await ostrel.magicVerify(email, code, form.name.trim() || undefined);
        return 'signedIn';
      case 'resetPassword':
        await setPassword(email, code, form.newPassword);
        return 'signedIn';
    }
  };

  const comeBack = (result: BrowserSignIn): Outcome => {
    if (result.ok) return 'signedIn';
    return result.cancelled ? 'stay' : fail(result.message);
  };

  const singleSignOn = async (): Promise<Outcome> => {
    if (!isFullEmail(email)) return fail('Enter your work email first.');
    const company = await ostrel.ssoDiscover(email);
    if (!company.sso) {
      return fail(
        "Your company doesn't use single sign-on with Ruvo AI. Sign in with your password or an email code.",
      );
    }
    return comeBack(await signInWithSso(company, email));
  };

  const changeMode = (mode: Mode) => {
    if (mode === form.mode) return;
    setForm(switchMode(form, mode));
    setFailure(null);
  };

  const changeEmail = () => {
    setForm(forgetCode(form));
    setFailure(null);
  };

  const goBack = useEffectEvent(() => (isCodeSent(form) ? changeEmail() : changeMode('signin')));
  const canGoBack = form.mode !== 'signin' && !busy;
  useEffect(() => (canGoBack ? onBackButton(goBack) : undefined), [canGoBack]);

  return {
    form,
    busy,
    // A password may turn out wrong after its owner has gone on to say that they forgot it.
    failure: failure?.mode === form.mode ? failure : null,
    googleOffered,
    /** A new password is asked for before it goes on. */
    offersPassword: passwordOffer !== null,
    endPasswordOffer() {
      setPasswordOffer(null);
      // The sheet leaves first.
      if (passwordOffer) setTimeout(passwordOffer.end, DURATION.base);
    },
    edit: (change: Partial<SignInForm>) => setForm((current) => ({ ...current, ...change })),
    switchMode: changeMode,
    changeEmail,
    submit() {
      if (busy) return;
      const lack = lackOf(form);
      if (lack) fail(lack);
      else void run(submit);
    },
    resendCode: () => void run(() => sendCode(true)),
    withSso: () => void run(singleSignOn),
    withGoogle: () => void run(async () => comeBack(await signInWithGoogle())),
  };
}

/** A code works once. When only the answer to it got lost, the new password does already. */
async function setPassword(email: string, code: string, password: string) {
  try {
    await ostrel.resetPassword(email, code, password);
  } catch (error) {
    if (!(error instanceof OstrelApiError) || error.code !== 'unauthorized') throw error;
    await ostrel.login(email, password).catch(() => {
      throw error;
    });
  }
}

export type SignInControls = ReturnType<typeof useSignIn>;

/** Whether this server signs in with Google, too; null until the hosted one has said so. */
function useGoogleOffered(): boolean | null {
  const [offered, setOffered] = useState(() => (isSelfHosted() ? false : null));
  // Asked again when a lost connection is back.
  const online = useOnline();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the answer depends on the connection
  useEffect(() => {
    ostrel.config().then(
      ({ features }) => setOffered(Boolean(features?.google)),
      () => setOffered((known) => known ?? false),
    );
  }, [online]);
  return offered;
}

/** Nobody is kept waiting for longer: the account's own loads go on by themselves. */
const ME_LIMIT_MS = 10_000;

/** Goes on to the account; false when it was lost on the way. */
async function enter(isNew: boolean, offerPassword: () => Promise<void>): Promise<boolean> {
  const passwordCleared = ostrel.lastNotice === 'password_cleared';
  ostrel.lastNotice = null;
  forgetNotes();
  afterSignIn();
  const account = accountSignal();
  const me = await Promise.race([
    ostrel.me().catch(() => undefined),
    abortableSleep(ME_LIMIT_MS, account, clock),
  ]);
  if (account.aborted) return false;
  if (me) setState({ user: me.user, instance: me.instance, settings: me.settings });
  if (passwordCleared) await offerPassword();
  if (account.aborted) return false;
  router.replace(hasToWait(isNew, me?.instance) ? '/creating' : wayOn());
  return true;
}
