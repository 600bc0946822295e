// How a signed-in account ends on this phone: because its user asked for it, or because the server no longer knows it.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { reloadApp } from '#/platform/reload';
import { endAccount } from '#/state/account/account-signal';
import { getState, resetState, setState } from '#/state/account/account-store';
import { declinePhoneApprovals } from '#/state/account/phone-approvals';
import { ostrel } from '#/state/connection/ostrel';
import { wipeAllLocalData, wipeStoredData } from './wipe';

/** The last wipe of local data, with the names of the steps that failed. A new sign-in waits for it. */
let wiped: Promise<string[]> = Promise.resolve([]);
/** A sign-out or deletion under way. Until it ends, a lost sign-in is no news. */
let leaving: Promise<void> | null = null;

/** Called once, before anybody signs in. Ends the account whenever the server no longer accepts its sign-in. */
export function watchSignIn() {
  ostrel.opts.ready = readyForNext;
  ostrel.opts.onAuthChange = (signedIn) => {
    if (!signedIn) loseAccount();
  };
}

/** A storage that is full may refuse to delete. Nobody is let in to the messages of somebody else. */
async function readyForNext() {
  const isStored = async () => (await wiped).includes('storage');
  if (await isStored()) wiped = wipeStoredData();
  if (await isStored()) {
    throw new Error(
      "This device can't delete the data of the last account. Free some space, then try again.",
    );
  }
}

/** Keeps what is stored for the user of that id, in case they sign in again. Anybody else finds nothing of it. */
export function keepDataFor(userId: unknown) {
  ostrel.opts.beforeSignIn = async ({ id }) => {
    if (id !== userId) wiped = wipeStoredData();
    await readyForNext();
    ostrel.opts.beforeSignIn = undefined;
  };
}

/** Aborts the account's work at once, then deletes its data from this phone. */
export function wipeAccount(): Promise<unknown> {
  endAccount();
  declinePhoneApprovals();
  // Another tab has signed in to another account. The stored data is that account's, so this tab joins it.
  wiped = ostrel.replaced ? reloadApp('signed in elsewhere').then(() => []) : wipeAllLocalData();
  return wiped;
}

/**
 * Runs `tellServer`, the server's part of a sign-out or deletion, then forgets the account here. If it fails, the account
 * stays. A call while another is under way joins that one.
 */
export function leaveAccount(tellServer: () => Promise<unknown>): Promise<void> {
  leaving ??= leave(tellServer).finally(() => {
    leaving = null;
    // The server may have refused because the sign-in is gone.
    if (!ostrel.signedIn) loseAccount();
  });
  return leaving;
}

async function leave(tellServer: () => Promise<unknown>) {
  await tellServer();
  await wipeAccount();
  resetState(null);
}

function loseAccount() {
  if (leaving || !(getState().signedIn || ostrel.replaced)) return;
  void wipeAccount();
  resetState(ostrel.replaced ? null : 'signed_out');
}

/** For failed loads: ends the account when its sign-in is gone, else shows the error unless `quiet`. */
export function handleErr(error: unknown, quiet = false) {
  if (recordOf(error).status === 401 || !ostrel.signedIn) return loseAccount();
  if (!quiet) setState({ lastError: error instanceof Error ? error.message : String(error) });
}
