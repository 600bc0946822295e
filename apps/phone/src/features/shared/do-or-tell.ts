import { isAbort } from '@ruvo/client/calls/abort-error';
import { notice } from '#/design/overlays/dialog';
import { toast } from '#/design/overlays/toast';
import type { Words } from '#/design/text/verbatim';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import { UnsureError } from '#/state/connection/sure';

/**
 * Says why something came to nothing, unless the `account` that it was for has ended. While nobody can tell whether it did,
 * that is all there is to say.
 */
export function tellFailure(title: Words, error: unknown, account: AbortSignal, text = failureText(error)) {
  if (account.aborted || isAbort(error)) return;
  if (error instanceof UnsureError) toast(error.message, 'alert-circle');
  else void notice(title, text);
}

/**
 * Gives what somebody has asked for; undefined when that failed. They are told why, and nobody else: once their account has
 * ended, what their things are called is no business of whoever holds the phone.
 */
export async function getOrTell<Result>(
  title: Words,
  work: () => Promise<Result>,
  otherwise = 'Something went wrong',
): Promise<Result | undefined> {
  const account = accountSignal();
  try {
    return await work();
  } catch (error) {
    tellFailure(title, error, account, failureText(error, otherwise));
    return undefined;
  }
}

/** Does what somebody has asked for; false when it failed. */
export const doOrTell = async (title: Words, work: () => Promise<unknown>, otherwise?: string) =>
  (await getOrTell(title, async () => ({ is: await work() }), otherwise)) !== undefined;
