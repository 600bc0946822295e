/*
 * Starts the app on a simulated phone and checks which account state comes out of what its storage
 * holds. A test fills the secrets and texts through `start`, advances the simulated network's
 * clock and then reads the store or the storage. Requests and sockets go to an `AccountServer`,
 * unless a test makes them hang or fail. Store and storage are shared by all tests, so each is
 * followed by a sign-out and a clearing.
 */
import '#/state/testing/mock-phone';
import { Platform } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { AccountServer } from '#/state/testing/account-server';
import { liveOn, secrets, storage, texts } from '#/state/testing/phone';
import { boot } from './boot';
import { signOut } from './sign-out';

/**
 * The expiry is the largest safe integer, so the clock never reaches it however far a test
 * advances.
 */
const TOKENS = JSON.stringify({
  accessToken: 'access-ann',
  refreshToken: 'refresh-ann',
  deviceId: 'device',
  expiresAt: Number.MAX_SAFE_INTEGER,
});
const SNAPSHOT = JSON.stringify({ sessions: [{ id: 'c1', title: 'Trip to Rome' }], payments: [] });

const server = new AccountServer(1, []);
const { clock } = server.network;
const { Socket } = server;
server.network.unlucky = false;
liveOn(server.network);

interface Stored {
  tokens?: string;
  texts?: Record<string, string>;
  slowness?: number;
}

/** Starts the app on a phone that holds these things. */
async function start({ tokens, texts: stored = {}, slowness = 0 }: Stored) {
  storage.slowness = slowness;
  if (tokens) secrets.set('ostrel.tokens', tokens);
  for (const [key, text] of Object.entries(stored)) texts.set(key, text);
  // Not awaited: what the start waits for may depend on the clock, which moves only with the next
  // line.
  void boot();
  await clock.advance(0);
}

beforeEach(() => vi.stubGlobal('WebSocket', Socket));

afterEach(async () => {
  // The spies go first, so that the sign-out doesn't run into a request that a test left hanging.
  // Storage is emptied last, after ten minutes in which late writes can land.
  vi.restoreAllMocks();
  storage.slowness = 0;
  void signOut();
  await clock.advance(600_000);
  texts.clear();
  secrets.clear();
});

test('with a snapshot the chats can be read before any server answers', async () => {
  // No request is ever answered, so whatever shows must come from the snapshot. That requests were
  // made at all is checked at the end.
  const asked = vi.spyOn(server.network, 'http').mockReturnValue(new Promise(() => {}));
  await start({ tokens: TOKENS, texts: { 'ostrel.cache.v2': SNAPSHOT } });
  expect(getState()).toMatchObject({
    booted: true,
    signedIn: true,
    fromCache: true,
    sessions: [{ title: 'Trip to Rome' }],
  });
  expect(asked).toHaveBeenCalled();
});

test('of a damaged snapshot, what is right shows', async () => {
  // Only the last chat has both a text id and a text title. Wrong rows are dropped one by one, and
  // fields of the wrong kind fall back to null or an empty list.
  const chats = [null, { id: 5 }, { id: 'c2', title: {} }, { id: 'c1', title: 'Trip to Rome' }];
  const damaged = { user: 'ann', sessions: chats, payments: {}, paymentMethods: [7] };
  vi.spyOn(server.network, 'http').mockReturnValue(new Promise(() => {}));
  await start({ tokens: TOKENS, texts: { 'ostrel.cache.v2': JSON.stringify(damaged) } });
  const { booted, user, sessions, payments, paymentMethods } = getState();
  expect({ booted, user, sessions, payments, paymentMethods }).toEqual({
    booted: true,
    user: null,
    sessions: [{ id: 'c1', title: 'Trip to Rome' }],
    payments: [],
    paymentMethods: [],
  });
});

test('a snapshot that takes too long is not waited for, nor used later', async () => {
  await start({
    tokens: TOKENS,
    texts: { 'ostrel.cache.v2': SNAPSHOT },
    slowness: 100_000,
  });
  await clock.advance(600_000);
  expect(getState()).toMatchObject({ booted: true, signedIn: true, fromCache: false });
  // Searches the whole state as text, so a late snapshot would be noticed in whichever field it
  // landed.
  expect(JSON.stringify(getState())).not.toContain('Rome');
});

test('an iPhone’s keychain signs nobody in to a new installation, and an update signs nobody out', async () => {
  const system = Platform.OS;
  Platform.OS = 'ios' as never;
  // No texts are stored, which on iOS marks a new installation: the tokens are deleted and a mark
  // is written.
  await start({ tokens: TOKENS });
  await clock.advance(1000);
  expect([getState().signedIn, secrets.size]).toEqual([false, 0]);
  // Nobody writes anything before they sign in.
  await start({ tokens: TOKENS });
  await clock.advance(1000);
  expect(getState().signedIn).toBe(true);
  Platform.OS = system;
});

test('what a sign-out left behind when the app was closed is gone before anybody signs in', async () => {
  const kept = { 'ruvo.thinking': 'true' };
  await start({ texts: { ...kept, 'ostrel.outbox.v1': '[]' } });
  await clock.advance(1000);
  expect(getState()).toMatchObject({ booted: true, signedIn: false, sessions: [] });
  // Comparing everything that is stored shows both that the outbox has gone and that the device's
  // own setting has survived.
  expect(Object.fromEntries(texts)).toEqual(kept);
});

test.each([
  ['ann', true],
  ['bob', false],
])(
  'unreadable tokens sign Ann out; when %s signs in next, what she wrote is there: %s',
  async (next, kept) => {
    const drafts = '{"chat":{"text":"Hi","at":1}}';
    await start({
      tokens: 'not JSON',
      texts: { 'ostrel.drafts.v1': drafts, 'ostrel.cache.v2': '{"user":{"id":"ann"}}' },
    });
    await clock.advance(1000);
    expect(getState()).toMatchObject({ booted: true, signedIn: false });
    expect(texts.get('ostrel.drafts.v1')).toBe(drafts);

    void ostrel.login(next, 'password');
    await clock.advance(5000);
    expect(ostrel.user?.id).toBe(next);
    expect(texts.get('ostrel.drafts.v1')).toBe(kept ? drafts : undefined);
  },
);

test('an app that started without signal loads everything once it has one', async () => {
  // Taken before the spy replaces it, so that the working network can be put back later.
  const { http } = server.network;
  const noSignal = vi.spyOn(server.network, 'http').mockRejectedValue(new TypeError('fetch failed'));
  class BrokenSocket extends Socket {
    override opens() {
      this.ends();
    }
  }
  vi.stubGlobal('WebSocket', BrokenSocket);
  await start({ tokens: TOKENS });
  await clock.advance(5000);
  // The tokens on the phone are enough to count as signed in, though no load has succeeded and
  // `user` is still null.
  expect(getState()).toMatchObject({ signedIn: true, user: null, resync: 0 });

  noSignal.mockImplementation(http);
  vi.stubGlobal('WebSocket', Socket);
  // Nothing is called by hand here: within this minute the app has to reconnect and load by
  // itself.
  await clock.advance(60_000);
  expect(getState()).toMatchObject({ user: { id: 'ann' }, resync: 1 });
});
