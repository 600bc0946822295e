// The two ways in which users end their account on this phone.

import { isRefused } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { deletionAsked, leaveAccount } from './account-end';
import { startRealtime, stopRealtime } from './realtime';
import { bestEffort } from './wipe';

const PUSH_LIMIT_MS = 2500;
const LOGOUT_LIMIT_MS = 4000;
/** A deletion that succeeds later still ends the account. */
const DELETION_LIMIT_MS = 30_000;
const LOOK_LIMIT_MS = 5000;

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

let deletion: Promise<void> | null = null;

/** `proof` holds the password or an e-mailed code. Fails with the server's refusal, and the app stays signed in. */
export function deleteAccount(email: string, proof: Record<string, string> = {}): Promise<void> {
  deletion ??= askForDeletion(email, proof).finally(() => {
    deletion = null;
  });
  return deletion;
}

async function askForDeletion(email: string, proof: Record<string, string>) {
  let isAsked = false;
  await leaveAccount(async () => {
    isAsked = true;
    stopRealtime();
    const wasAsked = deletionAsked.get();
    deletionAsked.set(true);
    try {
      await withTimeLimit(clock, DELETION_LIMIT_MS, () => ostrel.deleteAccount(email, proof));
    } catch (error) {
      if (isRefused(error)) deletionAsked.set(wasAsked);
      // Perhaps only the answer got lost: nobody lets in who is gone.
      else await bestEffort(() => ostrel.me(), LOOK_LIMIT_MS);
      if (deletionAsked.get() && !ostrel.signedIn) return;
      startRealtime();
      throw error;
    }
  }, 'deleted');
  // A sign-out was under way.
  if (!isAsked) throw new Error('You were signed out before. Sign in again to delete your account.');
}
