import { recordOf } from '@ruvo/protocol/values/json-record';
import { notice } from '#/design/overlays/dialog';
import type { Words } from '#/design/text/verbatim';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';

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
    const isStopped = account.aborted || recordOf(error).name === 'AbortError';
    if (!isStopped) void notice(title, failureText(error, otherwise));
    return undefined;
  }
}

/** Does what somebody has asked for; false when it failed. */
export const doOrTell = async (title: Words, work: () => Promise<unknown>, otherwise?: string) =>
  (await getOrTell(title, async () => ({ is: await work() }), otherwise)) !== undefined;
