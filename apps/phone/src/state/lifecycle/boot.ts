// The way into a signed-in account: from an earlier start of the app, or from a sign-in.

// These register what a person wrote, so that it is loaded at the start and wiped at a sign-out even if no screen uses it.
import '#/state/account/approval-log';
import '#/state/deeds';
import '#/state/outbox/drafts';
import '#/state/outbox/outbox';

import { TOKENS_KEY } from '@ruvo/client/constants';
import { Platform } from 'react-native';
import { clock } from '#/platform/clock';
import { keyValueStore } from '#/platform/key-value-store';
import { accountSignal, beginAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { readSnapshot } from '#/state/account/snapshot';
import { ostrel } from '#/state/connection/ostrel';
import { serverReady } from '#/state/connection/server-choice';
import { INSTALLED_KEY } from '#/state/storage/device-keys';
import { secretStore } from '#/state/storage/local-stores';
import { watchSignIn, wipeAccount } from './account-end';
import { refreshAll } from './account-loads';
import { isLeftBehind, leaveBehind } from './left-behind';
import { startRealtime } from './realtime';

/** Called once. Never fails. */
export async function boot(): Promise<void> {
  watchSignIn();
  await serverReady;
  await forgetFormerInstallation().catch(() => {});
  const [signedIn, snapshot] = await Promise.all([ostrel.restore().catch(() => null), readSnapshot()]);
  if (signedIn) {
    beginAccount();
    setState({ booted: true, signedIn: true, ...(snapshot && { ...snapshot, fromCache: true }) });
    // Later, so that the chats of the snapshot are drawn before anything is loaded.
    const account = accountSignal();
    clock.after(0, () => !account.aborted && afterSignIn());
  } else {
    // The app may have been closed in the middle of a sign-out, and the next account must not inherit messages and drafts.
    // If the tokens couldn't be read (null), the account may still be signed in: nothing is wiped yet.
    if (signedIn === false) void wipeAccount(isLeftBehind);
    else void leaveBehind(snapshot?.user?.id);
    setState({ booted: true });
  }
}

/**
 * An iPhone keeps an app's secrets when it deletes the app: whoever installed it anew would be signed in. After an update
 * there is more than secrets.
 */
async function forgetFormerInstallation() {
  if (Platform.OS !== 'ios' || (await keyValueStore.keys()).length > 0) return;
  await secretStore.delete(TOKENS_KEY);
  await keyValueStore.set(INSTALLED_KEY, 'true');
}

/** Called after every sign-in. */
export function afterSignIn() {
  beginAccount();
  setState({ signedIn: true, notice: null });
  startRealtime();
  void refreshAll();
}
