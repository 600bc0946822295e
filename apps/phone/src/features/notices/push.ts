// Whether the server may reach this phone while the app is closed.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { createTurns } from '@ruvo/client/in-turn';
import { Platform } from 'react-native';
import { buildConfig } from '#/platform/build-config';
import { clock } from '#/platform/clock';
import { askToNotify, notifyAccess } from '#/platform/notify-access';
import { dropPushToken, onPushToken, readPushToken } from '#/platform/push-token';
import { accountSignal } from '#/state/account/account-signal';
import { isOnline, subscribeOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { devicePref } from '#/state/storage/device-pref';
import { cacheStore } from '#/state/storage/local-stores';

const PUSH_KEY = 'ruvo.push.v1';
const TOKEN_LIMIT_MS = 15_000;

/** The user wants it, and the server knows where to send. */
export const pushPref = devicePref(PUSH_KEY, (stored) => stored === true);

export type PushEnableResult =
  { ok: true } | { ok: false; reason: 'unavailable' | 'denied' | 'failed'; message: string };

const refusal = (reason: 'unavailable' | 'denied' | 'failed', message: string) =>
  ({ ok: false, reason, message }) as const;
const UNAVAILABLE = refusal('unavailable', 'This build of Ruvo AI cannot receive notifications yet.');
const DENIED = refusal(
  'denied',
  "Notifications are off for Ruvo AI. Turn them on in your phone's Settings, then try again.",
);
const FAILED = refusal('failed', 'Could not turn on notifications. Check your connection and try again.');

/** iPhones need a build that Apple lets receive any. */
export const pushPossible = (platform: string, iosPush = false) =>
  platform === 'android' || (platform === 'ios' && iosPush);

export const pushSupported = () => pushPossible(Platform.OS, buildConfig.iosPush);

/** The build lacks something that Firebase or Apple want. */
const LACKS = /aps-environment|entitlement|firebase|timeout|SERVICE_NOT_AVAILABLE/i;

/** Whatever was wanted last has the last word with the server. */
const inTurn = createTurns();

let token: string | null = null;
let isFetching = false;
/**
 * The server may still send here what belongs to an account that has ended, or what was turned off. That takes a connection to
 * mend, and the app may end before there is one.
 */
const isStale = devicePref('ruvo.push.stale.v1', (stored) => stored === true);

async function dropStale() {
  await isStale.ready;
  if (!isStale.get()) return;
  await withTimeLimit(clock, TOKEN_LIMIT_MS, dropPushToken);
  await isStale.reset();
}

async function fetchToken(): Promise<string> {
  await dropStale().catch(() => {});
  isFetching = true;
  try {
    token = await new Promise<string>((resolve, reject) => {
      const cancel = clock.after(TOKEN_LIMIT_MS, () => reject(new Error('timeout')));
      readPushToken().then(resolve, reject).finally(cancel);
    });
    return token;
  } finally {
    isFetching = false;
  }
}

const register = (found: string) => ostrel.setPushToken(found, 'fcm', { localEventReminders: true });

export async function enablePush(): Promise<PushEnableResult> {
  if (!pushSupported()) return UNAVAILABLE;
  const account = accountSignal();
  const access = await notifyAccess();
  if ((access === 'ask' ? await askToNotify() : access) !== 'on') {
    // It is stored that somebody has decided.
    if (!account.aborted && !pushPref.get()) pushPref.set(false);
    return DENIED;
  }
  return inTurn(async () => {
    const found = await fetchToken().catch((error) => (LACKS.test(String(error)) ? UNAVAILABLE : FAILED));
    if (typeof found !== 'string') return found;
    if (account.aborted) return FAILED;
    const isKnown = await register(found).then(
      () => !account.aborted,
      () => false,
    );
    if (!isKnown) return FAILED;
    pushPref.set(true);
    return { ok: true };
  });
}

export async function disablePush(): Promise<void> {
  pushPref.set(false);
  await inTurn(() => ostrel.clearPushToken().catch(() => isStale.set(true)));
  void inTurn(dropStale).catch(() => {});
}

/** Tells the server anew where this phone is reached. Never fails. */
export async function syncPush(): Promise<void> {
  const account = accountSignal();
  await pushPref.ready;
  await inTurn(async () => {
    const isWanted = () => pushPref.get() && !account.aborted;
    if (!isWanted() || (await notifyAccess()) !== 'on') return;
    const found = await fetchToken();
    if (isWanted()) await register(found);
  }).catch(() => {});
}

/** For the end of an account, of which the server may not have heard. */
export async function forgetPush(): Promise<void> {
  await pushPref.ready;
  if (pushPref.get() || token !== null) isStale.set(true);
  token = null;
  await pushPref.reset();
  void inTurn(dropStale).catch(() => {});
}

/** Returns what ends it. */
export function followPushToken(): () => void {
  void inTurn(dropStale).catch(() => {});
  const ends = [
    onPushToken((next) => {
      if (!isFetching && next !== token) void syncPush();
    }),
    subscribeOnline(() => {
      // Somebody else may have turned them on meanwhile.
      if (isOnline() && isStale.get()) void inTurn(dropStale).then(syncPush, () => {});
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** Asks for the permission unless somebody has decided about it. Gives whether push is on then. */
export async function askPushWhileQueued(): Promise<boolean> {
  if (!pushSupported()) return false;
  await pushPref.ready;
  const access = await notifyAccess();
  if (access === 'on') return pushPref.get();
  // Android doesn't tell whom it hasn't asked yet from whom it may ask once more.
  const isNew = access === 'ask' && (await cacheStore.get(PUSH_KEY)) === null;
  return isNew && (await enablePush()).ok;
}
