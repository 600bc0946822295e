// The way into a signed-in account: from an earlier start of the app, or from a sign-in.

// What a person wrote is loaded at the start and wiped at the end, whether or not a screen has asked for it.
import './approval-log';
import './drafts';
import './outbox';

import { clock } from '#/platform/clock';
import { watchSignIn, wipeAccount } from './account-end';
import { refreshAll } from './account-loads';
import { accountSignal, beginAccount } from './account-signal';
import { setState } from './account-store';
import { startRealtime } from './dispatch';
import { ostrel } from './ostrel';
import { serverReady } from './server-choice';
import { readSnapshot } from './snapshot';

/** Called once. Never fails. */
export async function boot(): Promise<void> {
  watchSignIn();
  await serverReady;
  const [signedIn, snapshot] = await Promise.all([ostrel.restore().catch(() => null), readSnapshot()]);
  if (signedIn) {
    beginAccount();
    setState({ booted: true, signedIn: true, ...(snapshot && { ...snapshot, fromCache: true }) });
    // The chats are drawn before the servers are asked for news of them.
    const account = accountSignal();
    clock.after(0, () => !account.aborted && afterSignIn());
  } else {
    // The app ended in the middle of a sign-out: the next account must not inherit messages and drafts. Unless the
    // tokens couldn't be read: then what is kept may still be theirs.
    if (signedIn === false && snapshot) void wipeAccount();
    setState({ booted: true });
  }
}

/** Called after every sign-in. */
export function afterSignIn() {
  beginAccount();
  setState({ signedIn: true, notice: null });
  startRealtime();
  void refreshAll();
}
