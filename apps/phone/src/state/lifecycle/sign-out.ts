// The two ways in which users end their account on this phone.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { leaveAccount } from './account-end';
import { startRealtime, stopRealtime } from './realtime';
import { bestEffort } from './wipe';

const PUSH_LIMIT_MS = 2500;
const LOGOUT_LIMIT_MS = 4000;
/** A deletion that succeeds later still ends the account. */
const DELETION_LIMIT_MS = 30_000;

/** Never fails, and waits only a few seconds for a server that doesn't answer. */
export function signOut(): Promise<void> {
  const leave = () => leaveAccount(tellOfSignOut);
  // What fails is a deletion that was under way.
  return leave().catch(leave);
}

async function tellOfSignOut() {
  stopRealtime();
  // Whoever closes the app before the server has answered is signed out all the same.
  void ostrel.unstore().catch(() => {});
  // Before the logout, which ends the token that this needs.
  await bestEffort(() => ostrel.clearPushToken(), PUSH_LIMIT_MS);
  await bestEffort(() => ostrel.logout(), LOGOUT_LIMIT_MS);
}

/** `proof` holds the password or an e-mailed code. Fails with the server's refusal, and the app stays signed in. */
export function deleteAccount(email: string, proof: Record<string, string> = {}): Promise<void> {
  return leaveAccount(async () => {
    stopRealtime();
    try {
      await withTimeLimit(clock, DELETION_LIMIT_MS, () => ostrel.deleteAccount(email, proof));
    } catch (error) {
      startRealtime();
      throw error;
    }
  });
}
