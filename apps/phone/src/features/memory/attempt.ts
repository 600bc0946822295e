import { haptic } from '#/design/buttons/haptic';
import { notice } from '#/design/overlays/dialog';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { errorText } from '#/state/connection/error-text';
import { isNotFound } from '#/state/outbox/outbox-delivery';
import { whenAwake } from './when-awake';

interface Ways {
  /** The title of the notice, should it fail. */
  failed?: string;
  /** Asked after a failure: perhaps only the answer got lost. */
  hasWorked?: () => Promise<boolean>;
}

/** Runs one change, and tells when it failed. False, too, when its account has ended meanwhile. */
export async function attempt(
  change: () => Promise<unknown>,
  { failed = "Couldn't do that", hasWorked = async () => false }: Ways = {},
): Promise<boolean> {
  const account = accountSignal();
  try {
    await whenAwake(change).catch(async (error) => {
      if (account.aborted || !(await answered(hasWorked).catch(() => false))) throw error;
    });
    if (account.aborted) return false;
    void haptic.success();
    return true;
  } catch (error) {
    if (!account.aborted) void notice(failed, errorText(error));
    return false;
  }
}

/** Whether the server has no such thing any more. */
export const isGone = (load: () => Promise<unknown>): Promise<boolean> =>
  load().then(
    () => false,
    (error) => isNotFound(error),
  );
