import { recordOf } from '@ruvo/protocol/values/json-record';
import { notice } from '#/design/overlays/dialog';
import type { Words } from '#/design/text/verbatim';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';

/**
 * Does what somebody has asked for; false when it failed. They are told why, and nobody else: once their account has ended,
 * what their things are called is no business of whoever holds the phone.
 */
export async function doOrTell(
  title: Words,
  work: () => Promise<unknown>,
  otherwise = 'Something went wrong',
): Promise<boolean> {
  const account = accountSignal();
  try {
    await work();
    return true;
  } catch (error) {
    const isStopped = account.aborted || recordOf(error).name === 'AbortError';
    if (!isStopped) void notice(title, failureText(error, otherwise));
    return false;
  }
}
