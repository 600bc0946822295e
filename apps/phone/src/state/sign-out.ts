// The ways out of an account that its user takes.

import { leaveAccount } from './account-end';
import { startRealtime, stopRealtime } from './dispatch';
import { ostrel } from './ostrel';
import { bestEffort } from './wipe';

const PUSH_LIMIT_MS = 2500;
const LOGOUT_LIMIT_MS = 4000;

/** Never fails: a server that can't be reached is told only so long. */
export function signOut(): Promise<void> {
  return leaveAccount(async () => {
    stopRealtime();
    // While the token still counts.
    await bestEffort(() => ostrel.clearPushToken(), PUSH_LIMIT_MS);
    await bestEffort(() => ostrel.logout(), LOGOUT_LIMIT_MS);
  });
}

/** `proof` holds the password or an e-mailed code. Fails with the server's refusal, and the app stays signed in. */
export function deleteAccount(email: string, proof: Record<string, string> = {}): Promise<void> {
  return leaveAccount(async () => {
    stopRealtime();
    try {
      await ostrel.deleteAccount(email, proof);
    } catch (error) {
      startRealtime();
      throw error;
    }
  });
}
