// How a signed-in account ends on this phone: because its user asked for it, or because the server no longer knows it.

import { recordOf } from '@ruvo/protocol/json-record';
import { reloadApp } from '#/platform/reload';
import { endAccount } from './account-signal';
import { getState, resetState, setState } from './account-store';
import { ostrel } from './ostrel';
import { declinePhoneApprovals } from './phone-approvals';
import { wipeAllLocalData } from './wipe';

/** A new sign-in waits for it. */
let wiped: Promise<unknown> = Promise.resolve();
/** The end that somebody asked for: what says meanwhile that the sign-in is gone says nothing new. */
let leaving: Promise<void> | null = null;

/** Called once, before anybody signs in: from then on the account ends when its sign-in does. */
export function watchSignIn() {
  ostrel.opts.ready = () => wiped;
  ostrel.opts.onAuthChange = (signedIn) => {
    if (!signedIn) loseAccount();
  };
}

/** From the turn in which this begins, nothing that was begun for the account acts any longer. */
export function wipeAccount(): Promise<unknown> {
  endAccount();
  declinePhoneApprovals();
  // What the browser keeps may be another account's by now, signed in to in another tab: this one joins it.
  wiped = ostrel.replaced ? reloadApp('signed in elsewhere') : wipeAllLocalData();
  return wiped;
}

/** Runs what its user asked for, and then forgets the account, unless that failed. Goes one way at a time. */
export function leaveAccount(farewell: () => Promise<unknown>): Promise<void> {
  leaving ??= leave(farewell).finally(() => {
    leaving = null;
    // The server may have refused because the sign-in is gone.
    if (!ostrel.signedIn) loseAccount();
  });
  return leaving;
}

async function leave(farewell: () => Promise<unknown>) {
  await farewell();
  await wipeAccount();
  resetState(null);
}

function loseAccount() {
  if (leaving || !getState().signedIn) return;
  void wipeAccount();
  resetState('signed_out');
}

/** What a failed load does: it tells the user, unless it is quiet, or finds that the sign-in is gone. */
export function handleErr(error: unknown, quiet = false) {
  if (recordOf(error).status === 401 || !ostrel.signedIn) return loseAccount();
  if (!quiet) setState({ lastError: error instanceof Error ? error.message : String(error) });
}
