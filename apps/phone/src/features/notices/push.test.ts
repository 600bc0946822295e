import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { Platform } from 'react-native';
import { beforeEach, expect, test, vi } from 'vitest';
import type { NotifyAccess } from '#/platform/notice';
import * as access from '#/platform/notify-access';
import * as tokens from '#/platform/push-token';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { wipeStoredData } from '#/state/lifecycle/wipe';
import { liveOn, texts } from '#/state/testing/phone';
import {
  askPushWhileQueued,
  disablePush,
  enablePush,
  followPushToken,
  forgetPush,
  pushPossible,
  pushPref,
  syncPush,
} from './push';

// pushSupported reads this, and without a supported platform enablePush would end as unavailable
// before it got to the permission.
Platform.OS = 'android' as never;
const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

/** What the server knows of this phone. */
let known: string | null = null;
let allowed: NotifyAccess = 'on';
const ask = vi.spyOn(access, 'askToNotify').mockImplementation(async () => allowed);
// A refusal shows up as "ask" here, so that enablePush goes on to askToNotify and gets the real
// answer from there.
vi.spyOn(access, 'notifyAccess').mockImplementation(async () => (allowed === 'on' ? 'on' : 'ask'));
const read = vi.spyOn(tokens, 'readPushToken').mockResolvedValue('token');
/**
 * Takes 100 ms of the test's clock, and `known` changes only after that, which leaves a gap for
 * something else to happen.
 */
const tell = vi.spyOn(ostrel, 'setPushToken').mockImplementation(async (token) => {
  await new Promise<void>((resolve) => void network.clock.after(100, resolve));
  known = token;
});
vi.spyOn(ostrel, 'clearPushToken').mockImplementation(async () => {
  known = null;
});

async function settled<T>(work: Promise<T>, ms = 500): Promise<T> {
  // The work and the clock have to go on side by side. Awaiting enablePush alone would hang, as
  // the 100 ms of setPushToken pass only while the clock is advanced.
  const [value] = await Promise.all([work, network.clock.advance(ms)]);
  return value;
}

beforeEach(async () => {
  // A test may have ended the account, and with an aborted signal enablePush would fail.
  beginAccount();
  await settled(pushPref.reset());
  known = null;
  allowed = 'on';
  ask.mockClear();
});

test('push is on once the server knows where to send', async () => {
  expect(await settled(enablePush())).toEqual({ ok: true });
  expect([pushPref.get(), known]).toEqual([true, 'token']);
  expect(ask).not.toHaveBeenCalled();
  expect(['android', 'ios', 'web'].map((platform) => pushPossible(platform))).toEqual([true, false, false]);
});

test('whoever turns it off while the server is being told has it off', async () => {
  await settled(enablePush());
  // syncPush stops at its first await, and disablePush sets the pref to false before it goes on.
  // The sync then finds that push isn't wanted and registers nothing.
  await settled(Promise.all([syncPush(), disablePush()]));
  expect([pushPref.get(), known]).toEqual([false, null]);
});

// The first two reasons match LACKS, one through "Firebase" and one through the "timeout" that
// fetchToken rejects with. "Gateway Timeout" would match as well, but it comes from registering,
// where any error counts as failed.
test.each([
  [
    'the build lacks something',
    () => read.mockRejectedValueOnce(new Error('Default FirebaseApp is not initialized')),
    'unavailable',
  ],
  ['nothing answers', () => read.mockReturnValueOnce(new Promise(() => {})), 'unavailable'],
  ['the server takes too long', () => tell.mockRejectedValueOnce(new Error('Gateway Timeout')), 'failed'],
] as const)('it stays off when %s', async (_, fail, reason) => {
  fail();
  // Longer than the 15 seconds that fetchToken waits for a token, or the case without an answer
  // would never settle.
  expect(await settled(enablePush(), 16_000)).toMatchObject({ ok: false, reason });
  expect(pushPref.get()).toBe(false);
});

test('the next account has to decide anew', async () => {
  // enablePush takes the account's signal before its first await, so it notices that this account
  // has ended even if another has begun by then.
  const late = enablePush();
  await Promise.resolve();
  endAccount();
  expect(await settled(late)).toMatchObject({ ok: false });
  expect(pushPref.get()).toBe(false);
});

test('a phone that was signed out without a connection can’t be reached any more', async () => {
  await settled(enablePush());
  const drop = vi.spyOn(tokens, 'dropPushToken').mockRejectedValueOnce(new Error('SERVICE_NOT_AVAILABLE'));
  const end = followPushToken();
  await settled(Promise.resolve());
  markOffline();
  // The pref was on, so forgetPush marks the token as stale and tries to drop it at once. That
  // first try is the one that is rejected, and the mark stays.
  await settled(forgetPush());
  expect(drop).toHaveBeenCalledTimes(1);
  markOnline();
  // The pref has been reset, so syncPush itself returns before it fetches a token. The second drop
  // comes from the listener that followPushToken has put on the connection.
  await settled(syncPush());
  expect(drop).toHaveBeenCalledTimes(2);
  end();
});

test.each([
  ['signed out', forgetPush],
  ['turned them off', disablePush],
])('whoever %s without a connection gets no messages after the next start either', async (_, end) => {
  await settled(enablePush());
  vi.spyOn(tokens, 'dropPushToken').mockRejectedValue(new Error('SERVICE_NOT_AVAILABLE'));
  // disablePush marks the token as stale only if the server couldn't be told; forgetPush does so
  // without asking it.
  vi.spyOn(ostrel, 'clearPushToken').mockRejectedValueOnce(new TypeError('Network request failed'));
  await settled(end(), 5000);
  await settled(wipeStoredData(), 20_000);

  // Stands for a new start: the modules imported below begin without the token and prefs that the
  // old ones had in memory. What was stored is copied over, and the stale mark in it is all that
  // leads to another drop.
  vi.resetModules();
  const drop = vi.spyOn(await import('#/platform/push-token'), 'dropPushToken').mockResolvedValue();
  const phone = await import('#/state/testing/phone');
  phone.liveOn(network);
  for (const [key, text] of texts) phone.texts.set(key, text);
  const next = await import('./push');
  const stop = next.followPushToken();
  await network.clock.advance(5000);
  expect(drop).toHaveBeenCalledTimes(1);
  stop();
});

test('whoever waits in line is asked once', async () => {
  allowed = 'ask';
  expect(await settled(askPushWhileQueued())).toBe(false);
  // The refusal before this stored a false under the pref's key. That counts as decided, so the
  // permission isn't asked for again, whereas enablePush below does ask once more.
  expect(await settled(askPushWhileQueued())).toBe(false);
  expect(ask).toHaveBeenCalledTimes(1);
  expect(await settled(enablePush())).toMatchObject({ ok: false, reason: 'denied' });
  allowed = 'on';
  expect(await settled(enablePush())).toEqual({ ok: true });
  expect(await settled(askPushWhileQueued())).toBe(true);
});
