import { isFullEmail } from '@ruvo/client/email';
import { OstrelApiError } from '@ruvo/client/errors';
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { notice } from '#/design/dialog';
import { easeLayout } from '#/design/ease-layout';
import { useKeepScreens } from '#/design/keep-screens';
import { accountSignal } from '#/state/account-signal';
import { setState } from '#/state/account-store';
import { afterSignIn } from '#/state/boot';
import { ostrel } from '#/state/ostrel';
import { type BrowserSignIn, signInWithGoogle, signInWithSso } from './browser-sign-in';
import { type SignInFailure, signInError } from './sign-in-error';
import {
  canSubmit,
  codeSent,
  EMPTY_FORM,
  emailOf,
  forgetCode,
  landing,
  type Mode,
  nameFor,
  type SignInForm,
  stepOf,
  switchMode,
} from './sign-in-form';

/** What an action came to: a way in, or a form that goes on. */
type Outcome = 'signedIn' | 'signedUp' | 'stay';

/** The sign-in screen's form, and what its buttons do. */
export function useSignIn() {
  const [form, setForm] = useState(EMPTY_FORM);
  const [busy, setBusy] = useState(false);
  const [failure, setFailure] = useState<(SignInFailure & { mode: Mode }) | null>(null);
  const googleOffered = useGoogleOffered();
  const email = emailOf(form);
  // Who fetches a code from their mailbox must find the form as they left it.
  useKeepScreens(busy || form !== EMPTY_FORM);

  const fail = (reason: unknown): Outcome => {
    setFailure({ ...signInError(reason, form.mode === 'signup'), mode: form.mode });
    return 'stay';
  };

  const run = async (action: () => Promise<Outcome>): Promise<void> => {
    setBusy(true);
    setFailure(null);
    try {
      const outcome = await action();
      // Stays busy on its way out: at rest the screen would send the signed-in user home.
      if (outcome !== 'stay' && (await enter(outcome === 'signedUp'))) return;
    } catch (error) {
      if (error instanceof OstrelApiError && error.code === 'sso_required') return run(singleSignOn);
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
    const code = form.code.trim();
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
        await ostrel.resetPassword(email, code, form.newPassword);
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

  return {
    form,
    busy,
    // A password may turn out wrong after its owner has gone on to say that they forgot it.
    failure: failure?.mode === form.mode ? failure : null,
    googleOffered,
    edit: (change: Partial<SignInForm>) => setForm((current) => ({ ...current, ...change })),
    switchMode(mode: Mode) {
      if (mode === form.mode) return;
      setForm(switchMode(form, mode));
      setFailure(null);
    },
    changeEmail() {
      setForm(forgetCode(form));
      setFailure(null);
    },
    submit: () => {
      if (!busy && canSubmit(form)) void run(submit);
    },
    resendCode: () => void run(() => sendCode(true)),
    withSso: () => void run(singleSignOn),
    withGoogle: () => void run(async () => comeBack(await signInWithGoogle())),
  };
}

export type SignInControls = ReturnType<typeof useSignIn>;

/** Whether this server signs in with Google, too. */
function useGoogleOffered(): boolean {
  const [offered, setOffered] = useState(false);
  useEffect(() => {
    ostrel.config().then(
      ({ features }) => {
        if (!features?.google) return;
        easeLayout();
        setOffered(true);
      },
      () => {},
    );
  }, []);
  return offered;
}

/** Goes on to the account; false when it was lost on the way. */
async function enter(isNew: boolean): Promise<boolean> {
  const passwordCleared = ostrel.lastNotice === 'password_cleared';
  ostrel.lastNotice = null;
  afterSignIn();
  const account = accountSignal();
  const me = await ostrel.me().catch(() => undefined);
  if (account.aborted) return false;
  if (me) setState({ user: me.user, instance: me.instance, settings: me.settings });
  router.replace(landing(isNew, me?.instance));
  if (passwordCleared) {
    void notice(
      'Set a password',
      'For your security we removed the password that was set before this email was confirmed. Choose a new one, or keep signing in with email codes.',
    );
  }
  return true;
}
