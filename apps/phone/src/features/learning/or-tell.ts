import { notice } from '#/design/overlays/dialog';
import type { Words } from '#/design/text/verbatim';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';

/** Does something that somebody has asked for, and says why it failed. Who has signed out meanwhile hears nothing of it. */
export async function orTell<Result>(title: Words, step: () => Promise<Result>): Promise<Result | undefined> {
  const account = accountSignal();
  try {
    const result = await step();
    return account.aborted ? undefined : result;
  } catch (error) {
    if (!account.aborted) void notice(title, errorText(error));
    return undefined;
  }
}
