import { recordOf } from '@ruvo/protocol/values/json-record';
import { notice } from '#/design/overlays/dialog';
import type { Words } from '#/design/text/verbatim';
import { accountSignal } from '#/state/account/account-signal';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';

/**
 * Does what somebody has asked for; false when it failed. They are told why, and nobody else: once their account has ended,
 * what their things are called is no business of whoever holds the phone.
 */
export async function doOrTell(
  work: () => Promise<unknown>,
  title: Words,
  otherwise: string,
): Promise<boolean> {
  const account = accountSignal();
  try {
    await work();
    return true;
  } catch (error) {
    if (account.aborted || recordOf(error).name === 'AbortError') return false;
    void notice(title, isNetworkError(error) ? friendly(error) : (writtenMessage(error) ?? otherwise));
    return false;
  }
}
