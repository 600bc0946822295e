// What the sign-in screen holds, and which form comes next.

import type { Instance } from '@ruvo/client/account/account-types';
import { isFullEmail } from '@ruvo/client/sign-in/email';
import { plainDigits } from '@ruvo/protocol/values/plain-digits';
import { INVALID_EMAIL } from '#/i18n/examples';

export type Mode = 'signin' | 'signup' | 'code' | 'reset';

interface SentCode {
  /** The address to which the last code went. */
  codeSentTo: string | null;
  resent: boolean;
  /** A development server tells the code itself. */
  stagingCode: string | null;
  code: string;
}

export interface SignInForm extends SentCode {
  mode: Mode;
  email: string;
  password: string;
  name: string;
  newPassword: string;
}

const NO_CODE: SentCode = { codeSentTo: null, resent: false, stagingCode: null, code: '' };

export const EMPTY_FORM: SignInForm = {
  ...NO_CODE,
  mode: 'signin',
  email: '',
  password: '',
  name: '',
  newPassword: '',
};

/** The address as servers know it. */
export const emailOf = ({ email }: SignInForm) => email.trim().toLowerCase();

/** What the submit button does next. */
export type Step = 'login' | 'signup' | 'sendCode' | 'verifyCode' | 'resetPassword';

export function stepOf(form: SignInForm): Step {
  const { mode, codeSentTo } = form;
  if (mode === 'signin') return 'login';
  if (mode === 'signup') return 'signup';
  if (codeSentTo !== emailOf(form)) return 'sendCode';
  return mode === 'code' ? 'verifyCode' : 'resetPassword';
}

/** A code is on its way to the address in the form. */
export const isCodeSent = (form: SignInForm) => ['verifyCode', 'resetPassword'].includes(stepOf(form));

/** An e-mailed code, however it is typed or pasted: some mails write it in two halves. */
export const codeIn = (typed: string) => plainDigits(typed).replace(/\D/g, '');

export const codeOf = ({ code }: SignInForm) => codeIn(code);

export const NO_PASSWORD = 'Enter your password.';
export const SHORT_PASSWORD = 'Use at least 8 characters for your password.';
export const ODD_CODE = 'Enter the 6-digit code from the email.';

/** What the form lacks before it can be sent, in a sentence; null when nothing does. */
export function lackOf(form: SignInForm): string | null {
  if (!isFullEmail(form.email)) return INVALID_EMAIL;
  switch (stepOf(form)) {
    case 'login':
      return form.password ? null : NO_PASSWORD;
    case 'signup':
      return lackOfPassword(form.password);
    case 'sendCode':
      return null;
    case 'verifyCode':
      return codeOf(form).length < 4 ? ODD_CODE : null;
    case 'resetPassword':
      return codeOf(form).length !== 6 ? ODD_CODE : lackOfPassword(form.newPassword);
  }
}

export const lackOfPassword = (password: string) => (password.length < 8 ? SHORT_PASSWORD : null);

/** A sent code stays good from one form to another, but for that of a forgotten password. */
export function switchMode(form: SignInForm, mode: Mode): SignInForm {
  if (mode === form.mode) return form;
  if (mode !== 'reset' && form.mode !== 'reset') return { ...form, mode };
  return { ...form, ...NO_CODE, newPassword: '', mode };
}

export const forgetCode = (form: SignInForm): SignInForm => ({ ...form, ...NO_CODE });

export const codeSent = (
  form: SignInForm,
  codeSentTo: string,
  { devCode = null, resent = false }: { devCode?: string | null; resent?: boolean },
): SignInForm => ({ ...form, codeSentTo, resent, stagingCode: devCode, code: '' });

/** Who gives no name is called by their address. */
export function nameFor(form: SignInForm): string {
  const email = emailOf(form);
  return form.name.trim() || email.slice(0, email.indexOf('@'));
}

/** A new account has to wait for its instance, and so has one whose instance isn't running. */
export const hasToWait = (isNew: boolean, instance: Instance | undefined): boolean =>
  isNew || (instance !== undefined && instance.status !== 'running');
