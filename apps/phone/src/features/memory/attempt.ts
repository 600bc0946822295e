import { haptic } from '#/design/buttons/haptic';
import { notice } from '#/design/overlays/dialog';
import { accountSignal } from '#/state/account/account-signal';
import { knowsError } from './knows-error';
import { whenAwake } from './when-awake';

/** Runs one change, and tells when it failed. */
export async function attempt(change: () => Promise<unknown>, failed = "Couldn't do that"): Promise<boolean> {
  const account = accountSignal();
  try {
    await whenAwake(change);
    void haptic.success();
    return true;
  } catch (error) {
    if (!account.aborted) void notice(failed, knowsError(error));
    return false;
  }
}
