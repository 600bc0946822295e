// What went wrong with a sign-in, in one sentence.

import {
  CLIENT_UPDATE_MESSAGE,
  invalidFields,
  isClientUpdateMessage,
  isClientUpdateRequired,
  isNetworkError,
  OstrelApiError,
} from '@ruvo/client/calls/errors';
import { isVerbatim, verbatim, type Words } from '#/design/text/verbatim';
import { INVALID_EMAIL } from '#/i18n/examples';
import { writtenMessage } from '#/state/connection/friendly';
import { NO_PASSWORD, ODD_CODE, SHORT_PASSWORD } from './sign-in-form';

/** One word for a password and a new one: no form has both. */
export type FieldName = 'name' | 'email' | 'password' | 'code';

export interface SignInFailure {
  text: Words;
  /** What it is about, if that is a single field. */
  field?: FieldName;
  /** A newer app would help. */
  update: boolean;
}

const WRONG_PASSWORD = 'Email or password is wrong.';
const TAKEN_EMAIL = 'That email already has an account. Sign in instead.';
const ODD_NAME = 'Enter a name up to 80 characters.';
const WRONG_CODE = 'That code isn’t right. Check the latest email from Ruvo AI.';
const OLD_CODE = 'That code has expired. Send a new code.';

const FIELDS: ReadonlyMap<Words, FieldName> = new Map([
  [ODD_NAME, 'name'],
  [INVALID_EMAIL, 'email'],
  [TAKEN_EMAIL, 'email'],
  [NO_PASSWORD, 'password'],
  [SHORT_PASSWORD, 'password'],
  [WRONG_PASSWORD, 'password'],
  [ODD_CODE, 'code'],
  [WRONG_CODE, 'code'],
  [OLD_CODE, 'code'],
]);

/** By how the server's message begins. */
const REFUSALS = [
  { start: 'Wrong email or password', text: WRONG_PASSWORD },
  { start: 'Wrong code', text: WRONG_CODE },
  { start: 'Code expired', text: OLD_CODE },
  { start: 'Too many attempts', text: 'Too many tries. Send a new code.' },
];

/** Takes a failed call, or the words of one that has been explained already. */
export function signInError(failure: unknown, isSignUp: boolean): SignInFailure {
  const message = isWords(failure) ? failure : wordsOf(failure, 'Something went wrong');
  const said = failure instanceof Error ? failure.message : plain(message);
  if (isClientUpdateRequired(failure) || isClientUpdateMessage(said)) {
    return { text: CLIENT_UPDATE_MESSAGE, update: true };
  }
  const text = failure instanceof OstrelApiError ? explained(failure, isSignUp) : message;
  return { text, field: FIELDS.get(text), update: false };
}

const isWords = (value: unknown): value is Words => typeof value === 'string' || isVerbatim(value);
const plain = (words: Words) => (typeof words === 'string' ? words : words.verbatim);

/** What the error says to people; `otherwise` stands in where it says nothing to them. */
export function wordsOf(error: unknown, otherwise: string): Words {
  if (isNetworkError(error)) return 'Can’t reach the server. Check your connection and try again.';
  const message = writtenMessage(error);
  return message === undefined ? otherwise : verbatim(message);
}

function explained(error: OstrelApiError, isSignUp: boolean): Words {
  const asWritten = wordsOf(error, 'Something went wrong');
  switch (error.code) {
    case 'invalid':
      return complaint(invalidFields(error), isSignUp) ?? asWritten;
    case 'unauthorized':
      return REFUSALS.find(({ start }) => error.message.startsWith(start))?.text ?? WRONG_PASSWORD;
    case 'conflict':
      return TAKEN_EMAIL;
    case 'rate_limited':
      return typeof error.details?.retryAfterSec === 'number'
        ? asWritten
        : 'Too many tries. Wait a minute and try again.';
    default:
      return asWritten;
  }
}

function complaint(fields: string[], isSignUp: boolean): string | undefined {
  if (fields.includes('email')) return INVALID_EMAIL;
  if (fields.includes('name')) return ODD_NAME;
  if (fields.includes('password')) {
    return isSignUp ? SHORT_PASSWORD : WRONG_PASSWORD;
  }
  if (fields.includes('code')) return ODD_CODE;
  return fields.length > 0 ? 'Check what you entered and try again.' : undefined;
}
