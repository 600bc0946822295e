/*
 * Holds the rules and texts of account deletion for its sheet: the warning, the match of the typed
 * email, the split of one field into code or password, and the words for a failure.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { plainDigits } from '@ruvo/protocol/values/plain-digits';
import { trf } from '#/i18n/lookup';
import { buildConfig } from '#/platform/build-config';
import { failureText } from '#/state/connection/friendly';

export const DELETE_ACCOUNT_WARNING =
  'This permanently deletes your Ruvo AI account, your Ruvo and everything it has stored for you, on every device. It cannot be undone.';

/** Whether what was typed is the account's address. */
export const emailConfirms = (typed: string, email: string | undefined) =>
  Boolean(email?.trim()) && typed.trim().toLowerCase() === email?.trim().toLowerCase();

/**
 * Exactly one of the two keys is present, and proofIn decides which.
 */
export type DeletionProof = { password: string } | { code: string };

/** Six digits are always a code: no password is that short. */
export function proofIn(typed: string): DeletionProof {
  // Digits of other scripts are made plain first, then two groups of three are matched with at
  // most one space character between them. '123 456' gives the halves '123' and '456', joined to
  // '123456'. '12345678' doesn't match, so halves is empty and the text goes on as a password,
  // untrimmed because spaces may belong to it.
  const [, ...halves] = /^\s*(\d{3})\s?(\d{3})\s*$/.exec(plainDigits(typed)) ?? [];
  return halves.length > 0 ? { code: halves.join('') } : { password: typed };
}

/**
 * A 404 or 405 is read as a server that doesn't offer deletion, so trying again is not suggested.
 * The support address is named only if the build has one. Any other failure gets the general
 * wording.
 */
export function deleteAccountError(error: unknown): string {
  if (error instanceof OstrelApiError && (error.status === 404 || error.status === 405)) {
    const { supportEmail: email } = buildConfig;
    return email
      ? trf("Account deletion isn't available from the app yet. Write to {email} to have it deleted.", {
          email,
        })
      : "Account deletion isn't available from the app yet.";
  }
  return failureText(error, "Couldn't delete the account. Try again.");
}
