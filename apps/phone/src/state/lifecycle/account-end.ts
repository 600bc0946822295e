// How a signed-in account ends on this phone: because its user asked for it, or because the server no longer knows it.

import type { User } from '@ruvo/client/account/account-types';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { reloadApp } from '#/platform/reload';
import { endAccount } from '#/state/account/account-signal';
import { getState, resetState, setState } from '#/state/account/account-store';
import { declinePhoneApprovals } from '#/state/account/phone-approvals';
import { readSnapshot } from '#/state/account/snapshot';
import { ostrel } from '#/state/connection/ostrel';
import { devicePref } from '#/state/storage/device-pref';
import { trustDocuments } from '#/state/storage/trust-stores';
import { isLeftBehind, isLeftByOther, leaveBehind, takeUp } from './left-behind';
import { wipeAllLocalData, wipeStoredData } from './wipe';

/** The last wipe of local data, with the names of the steps that failed. A new sign-in waits for it. */
let wiped: Promise<string[]> = Promise.resolve([]);
/** The user wants their account deleted, and nobody knows yet whether it is. */
export const deletionAsked = devicePref('ostrel.deletion.v1', (stored) => stored === true);
/** A sign-out or deletion under way. Until it ends, a lost sign-in is no news. */
let leaving: Promise<void> | null = null;

/** Called once, before anybody signs in. Ends the account whenever the server no longer accepts its sign-in. */
export function watchSignIn() {
  ostrel.opts.ready = async () => finishWipe(await isLeftBehind());
  ostrel.opts.beforeSignIn = handOver;
  ostrel.opts.beforeLoss = async () => {
    const user = ostrel.user ?? getState().user ?? (await readSnapshot())?.user;
    await leaveBehind(user?.id);
  };
  ostrel.opts.onAuthChange = (signedIn) => {
    if (signedIn) void takeUp();
    else loseAccount();
  };
}

async function handOver({ id }: User) {
  if (!(await isLeftByOther(id))) return;
  wiped = wipeStoredData();
  await finishWipe();
}

/** A storage that is full may refuse to delete. Nobody is let in to the messages of somebody else. */
async function finishWipe(writtenStays = false) {
  const isStored = async () => (await wiped).includes('storage');
  if (await isStored()) wiped = wipeStoredData(writtenStays);
  if (await isStored()) {
    throw new Error(
      "This device can't delete the data of the last account. Free some space, then try again.",
    );
  }
}

/** Aborts the account's work at once, then deletes its data from this phone, or all but what its user left behind. */
export function wipeAccount(mayStay: () => Promise<boolean>): Promise<unknown> {
  endAccount();
  void deletionAsked.reset();
  declinePhoneApprovals();
  // Another tab has signed in to another account. The stored data is that account's, so this tab joins it.
  wiped = ostrel.replaced ? reloadApp('signed in elsewhere').then(() => []) : wipeAllLocalData(mayStay);
  return wiped;
}

/**
 * Runs `tellServer`, the server's part of a sign-out or deletion, then forgets the account here. If it fails, the account
 * stays. A call while another is under way joins that one.
 */
export function leaveAccount(
  tellServer: () => Promise<unknown>,
  notice: 'deleted' | null = null,
): Promise<void> {
  leaving ??= leave(tellServer, notice).finally(() => {
    leaving = null;
    // The server may have refused because the sign-in is gone.
    if (!ostrel.signedIn) loseAccount();
  });
  return leaving;
}

async function leave(tellServer: () => Promise<unknown>, notice: 'deleted' | null) {
  await tellServer();
  await wipeAccount(async () => false);
  resetState(notice);
}

/** The server still knows the account. */
export function accountAnswers() {
  if (!leaving && deletionAsked.get()) void deletionAsked.reset();
}

/** Messages, forms, and changes that were made offline. */
const UNSENT = /^ostrel\.(?:cards|drafts|outbox|skills)\./;

function loseAccount() {
  if (leaving || !(getState().signedIn || ostrel.replaced)) return;
  const isDeleted = deletionAsked.get();
  const hadWords = trustDocuments.holds(UNSENT).catch(() => false);
  const stays = isDeleted ? Promise.resolve(false) : isLeftBehind();
  void wipeAccount(() => hadWords.then(() => stays));
  resetState(ostrel.replaced ? null : isDeleted ? 'deleted' : 'signed_out');
  void Promise.all([hadWords, stays]).then(([had, kept]) => {
    if (had && !kept && getState().notice === 'signed_out') setState({ notice: 'words_lost' });
  });
}

/**
 * Ends the account when a call failed because its sign-in is gone. The user's instance can't say that: the account service
 * has just renewed the token that it refuses.
 */
export function checkSignIn(failure: unknown) {
  const { status, fromInstance } = recordOf(failure);
  if ((status === 401 && !fromInstance) || !ostrel.signedIn) loseAccount();
}
