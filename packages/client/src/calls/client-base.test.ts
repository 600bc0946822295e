/*
 * Runs ClientBase against a scripted fetch, a clock moved by hand and a store in memory, to pin
 * down when tokens are renewed, kept or dropped. Each test starts from a stored sign-in that is
 * about to expire, unless it puts another store in place first. The tests then look at three
 * places that have to agree: the client's own state, the store, and the calls of onAuthChange. The
 * last group lets several clients share one store, as browser tabs do.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { ClientOptions, KeyValueStore } from '../client-options';
import { TOKENS_KEY } from '../constants';
import { memoryStore } from '../sign-in/memory-store';
import type { PeerHost } from '../sign-in/peers';
import { ManualClock, settle } from '../testing/manual-clock';
import { type Call, refusal, reply, scriptedFetch } from '../testing/scripted-fetch';
import { API, authResponse, signedInStore, testOptions } from '../testing/test-client';
import { ClientBase } from './client-base';

let clock: ManualClock;
let store: KeyValueStore;
/**
 * Shared by all the clients of a test, so its calls show the order of events across tabs too.
 */
const onAuthChange = vi.fn();

beforeEach(async () => {
  onAuthChange.mockClear();
  clock = new ManualClock();
  // With 20 seconds left the token is due, so the first accessToken() already sends a renewal.
  store = await signedInStore(clock.now() + 20_000);
});

/**
 * Reads the store variable when called, so a test that wants another store has to assign it
 * before. Restoring is part of the setup: without it the client wouldn't know the stored tokens.
 */
async function keeper(
  answer: (call: Call) => Response | Promise<Response>,
  options: Partial<ClientOptions> = {},
) {
  const { http, calls } = scriptedFetch(answer);
  const tokens = new ClientBase(testOptions({ clock, store, fetch: http, onAuthChange, ...options }));
  await tokens.restore();
  return { tokens, calls };
}

/** An answer that comes when the test says so. */
function later() {
  // The promise runs its function at once, so send is already the real resolver when it is
  // returned.
  let send: (response: Response) => void = () => {};
  const answer = new Promise<Response>((resolve) => (send = resolve));
  return { answer: () => answer, send };
}

const storedToken = async () => JSON.parse((await store.get(TOKENS_KEY)) ?? '{}').accessToken;

describe('renewing', () => {
  test('happens shortly before the end, once for all who wait, with a proof of the device', async () => {
    const { tokens, calls } = await keeper(() => reply(authResponse('new')));
    const told = vi.fn();
    // A listener that throws must neither fail the renewal nor keep the next listener from being
    // told.
    tokens.tokenListeners.add(() => {
      throw new Error('not your problem');
    });
    tokens.tokenListeners.add(told);
    // Two callers want the token and one asks for a renewal outright; all three have to share a
    // single request.
    const seen = await Promise.all([
      tokens.accessToken(),
      tokens.accessToken(),
      tokens.refresh().then(() => 'done'),
    ]);

    expect(seen).toEqual(['access-new', 'access-new', 'done']);
    expect(calls).toHaveLength(1);
    // The clock stands still during the test, so the time in the proof can be compared exactly. It
    // is in seconds, and the signature covers the same number.
    const ts = clock.now() / 1000;
    expect(calls[0]).toMatchObject({
      method: 'POST',
      url: `${API}/v1/auth/refresh`,
      json: { deviceId: 'device-1', refreshToken: 'refresh-old', ts, sig: `signed(refresh:device-1:${ts})` },
    });
    // The renewal is proved by the refresh token and the signature, so the old access token isn't
    // sent along.
    expect(calls[0]?.headers.has('authorization')).toBe(false);
    expect(told.mock.calls).toEqual([['access-new']]);
    expect(await storedToken()).toBe('access-new');
    expect(await tokens.accessToken()).toBe('access-new');
    expect(calls).toHaveLength(1);
  });

  test('a token with 40 seconds left is used as it is', async () => {
    // Together with the 20 seconds of the other tests this fixes the limit somewhere between the
    // two.
    store = await signedInStore(clock.now() + 40_000);
    const { tokens, calls } = await keeper(() => reply(authResponse()));
    expect(await tokens.accessToken()).toBe('access-old');
    expect(calls).toEqual([]);
  });

  test.each([401, 403])('a refusal with %d signs out', async (status) => {
    const { tokens } = await keeper(() => refusal(status, 'revoked'));
    await expect(tokens.accessToken()).rejects.toMatchObject({ status, code: 'revoked' });
    expect(tokens.signedIn).toBe(false);
    expect(await store.get(TOKENS_KEY)).toBeNull();
    expect(onAuthChange.mock.calls).toEqual([[false]]);
  });

  // Each failure leaves the tokens in place, which the fourth call proves by renewing with them.
  test('a failing server or connection signs nobody out, and the next call tries again', async () => {
    // The status alone would mean a sign-out. The HTML shows that the page isn't an answer of the
    // account server, and the error becomes a 502.
    const page = { status: 403, headers: { 'content-type': 'text/html; charset=utf-8' } };
    const answers = [
      () => new Response('<h1>Blocked</h1>', page),
      () => refusal(500, 'broken'),
      () => Promise.reject(new TypeError('offline')),
    ];
    const { tokens } = await keeper(() => answers.shift()?.() ?? reply(authResponse('new')));
    await expect(tokens.accessToken()).rejects.toMatchObject({ status: 502 });
    await expect(tokens.accessToken()).rejects.toMatchObject({ status: 500 });
    await expect(tokens.accessToken()).rejects.toThrow('offline');
    expect(await tokens.accessToken()).toBe('access-new');
  });

  test('a phone whose clock is hours wrong proves itself by the server’s time', async () => {
    const serverTime = clock.now() + 5 * 3_600_000;
    // The server accepts a single exact time. The first proof is five hours off and is refused,
    // but the refusal's date header tells the client the right time for the second.
    const { tokens, calls } = await keeper(({ json }) => {
      const { ts } = json as { ts: number };
      return ts === serverTime / 1000
        ? reply(authResponse('new'))
        : refusal(401, 'unauthorized', { date: new Date(serverTime).toUTCString() });
    });
    expect(await tokens.accessToken()).toBe('access-new');
    expect(calls).toHaveLength(2);
  });

  test('a phone that slept before it heard the server’s time asks for it again', async () => {
    clock.set(5 * 3_600_000);
    const { tokens, calls } = await keeper(({ json }) => {
      const serverTime = clock.elapsed();
      const age = serverTime / 1000 - (json as { ts: number }).ts;
      // The server's time was read before this sleep, so the first refusal carries a date from
      // before it. The second proof is therefore still refused, and the date of that refusal makes
      // the third one fit.
      if (calls.length === 1) clock.sleep(4 * 3_600_000);
      // The proof may be off by less than 300 seconds in either direction.
      return Math.abs(age) < 300
        ? reply(authResponse('new'))
        : refusal(401, 'unauthorized', { date: new Date(serverTime).toUTCString() });
    });
    expect(await tokens.accessToken()).toBe('access-new');
    expect(calls).toHaveLength(3);
  });

  test('a lost answer holds up nobody for good', async () => {
    const { tokens, calls } = await keeper(({ init }) =>
      calls.length > 1
        ? reply(authResponse('new'))
        : new Promise((_, reject) => {
            // The first request never answers by itself; it ends when the client aborts it.
            init.signal?.addEventListener('abort', () => reject(new DOMException('', 'AbortError')));
          }),
    );
    // The expectation is attached before the clock moves, so the rejection has a handler when it
    // comes. Callers get a TypeError, as for a lost connection, and not the abort.
    const first = expect(tokens.accessToken()).rejects.toThrow(TypeError);
    await clock.advance(30_000);
    await first;
    expect(await tokens.accessToken()).toBe('access-new');
  });

  // When an answer is lost, the server may have used up the refresh token already, and the next
  // try is refused as reused. The user did nothing to cause that, so beforeLoss is called first.
  test('a refusal after a lost answer may mean no sign-out, and is told before the tokens go', async () => {
    const heard: (string | null)[] = [];
    // Notes what the store holds at that moment, to show that the tokens are still there when the
    // app is told.
    const beforeLoss = async () => void heard.push(await store.get(TOKENS_KEY));
    const lost = () => Promise.reject(new TypeError('offline'));
    const { tokens } = await keeper(lost, { beforeLoss });
    await expect(tokens.accessToken()).rejects.toThrow('offline');

    // The app may have ended meanwhile.
    const restarted = await keeper(() => refusal(401, 'reused'), { beforeLoss });
    await expect(restarted.tokens.accessToken()).rejects.toMatchObject({ code: 'reused' });
    expect(heard).toEqual([expect.stringContaining('refresh-old')]);
    expect(await store.get(TOKENS_KEY)).toBeNull();

    await clock.advance(1000);
    // A new sign-in with 20 seconds to live has to renew at once and is refused. No answer was
    // lost this time, so beforeLoss must stay silent.
    await restarted.tokens.save(authResponse('second', 20));
    await restarted.tokens.accessToken().catch(() => {});
    expect(heard).toHaveLength(1);
  });

  test('a lost answer is remembered though the storage takes no note of it', async () => {
    const beforeLoss = vi.fn(async () => {});
    // Reading still works but each write fails, so the client can remember the lost answer in
    // memory alone.
    const full = { ...store, set: () => Promise.reject(new Error('The disk is full.')) };
    const answers = [() => Promise.reject(new TypeError('offline')), () => refusal(401, 'reused')];
    const { tokens } = await keeper(() => answers.shift()?.() as Response, { store: full, beforeLoss });
    await expect(tokens.accessToken()).rejects.toThrow('offline');
    await expect(tokens.accessToken()).rejects.toMatchObject({ code: 'reused' });
    expect(beforeLoss).toHaveBeenCalledOnce();
  });

  test('does nothing while signed out', async () => {
    store = memoryStore();
    const { tokens, calls } = await keeper(() => reply(authResponse()));
    await tokens.refresh();
    expect(await tokens.accessToken()).toBeNull();
    expect(calls).toEqual([]);
  });
});

describe('an answer that comes too late', () => {
  test.each([
    ['success', () => reply(authResponse('late'))],
    ['refusal', () => refusal(401, 'revoked')],
  ])('as a %s never undoes a sign-out', async (_, response) => {
    // The answer is held back until after the sign-out, while the renewal is already on its way.
    const { answer, send } = later();
    const { tokens } = await keeper(answer);
    const renewal = tokens.refresh().catch(() => {});
    await settle();
    await tokens.clear();
    send(response());
    await renewal;
    expect(tokens.signedIn).toBe(false);
    expect(await store.get(TOKENS_KEY)).toBeNull();
    // One call, from clear(): a late refusal doesn't announce a second sign-out.
    expect(onAuthChange.mock.calls).toEqual([[false]]);
  });

  test.each([
    ['success', () => reply(authResponse('late'))],
    ['refusal', () => refusal(401, 'revoked')],
  ])('as a %s never touches the next sign-in', async (_, response) => {
    const { answer, send } = later();
    const { tokens } = await keeper(answer);
    const renewal = tokens.refresh().catch(() => {});
    // Lets the request go out first; otherwise the sign-out would come before the renewal and
    // nothing would be late.
    await settle();
    await tokens.clear();
    await tokens.save(authResponse('second'));
    send(response());
    await renewal;
    expect(tokens.tokens?.accessToken).toBe('access-second');
    expect(await storedToken()).toBe('access-second');
    // The sign-out and the new sign-in, and nothing from the old renewal.
    expect(onAuthChange.mock.calls).toEqual([[false], [true]]);
  });

  test('keeps nobody of the next sign-in waiting', async () => {
    const { answer } = later();
    // The first request hangs for good, since its send is never used; later ones are answered.
    const { tokens, calls } = await keeper(() => (calls.length > 1 ? reply(authResponse('new')) : answer()));
    void tokens.refresh();
    await settle();
    // With 20 seconds left the new sign-in needs a renewal of its own. If it joined the hanging
    // one, the next line would never finish.
    await tokens.save(authResponse('second', 20));
    expect(await tokens.accessToken()).toBe('access-new');
  });

  test('a slow write of the store never brings back what was deleted after it', async () => {
    const plain = memoryStore();
    // Writes are delayed but deletions aren't, so without a fixed order the tokens would land
    // after they were deleted.
    store = { ...plain, set: (key, value) => settle().then(() => plain.set(key, value)) };
    const { tokens } = await keeper(() => reply(authResponse()));
    await Promise.all([tokens.save(authResponse()), tokens.clear()]);
    expect(await plain.get(TOKENS_KEY)).toBeNull();
    // The sign-in was overtaken before it was complete, so it isn't announced.
    expect(onAuthChange.mock.calls).toEqual([[false]]);
  });
});

test('tokens that could not be written are still better than the stored ones', async () => {
  const plain = store;
  let full = true;
  store = {
    ...plain,
    // The store fails while full is true and keeps the old tokens, as a disk without space would.
    set: (key, value) => (full ? Promise.reject(new Error('full')) : plain.set(key, value)),
  };
  let renewals = 0;
  const { tokens, calls } = await keeper(() => reply(authResponse(`new-${++renewals}`)));
  // The caller hears that the write failed, though the server has already renewed.
  await expect(tokens.refresh()).rejects.toThrow('full');
  expect(await tokens.accessToken()).toBe('access-new-1');
  full = false;
  await tokens.refresh();
  // The second renewal starts from the tokens in memory. Falling back to the store would send
  // refresh-old, which the first renewal has already used.
  expect(calls[1]?.json).toMatchObject({ refreshToken: 'refresh-new-1' });
  expect(await storedToken()).toBe('access-new-2');
});

describe('two tabs with one store', () => {
  /** What a browser offers its tabs. */
  function browser(): PeerHost {
    const tabs = new Set<(message: unknown) => void>();
    let last: Promise<unknown> = Promise.resolve();
    return {
      openChannel(_, onMessage) {
        tabs.add(onMessage);
        return {
          postMessage(message) {
            // A message reaches the other tabs but not the one that sent it.
            for (const tab of tabs) if (tab !== onMessage) tab(message);
          },
        };
      },
      exclusively(_, run) {
        // Each run starts when the one before it has ended, which makes this a lock between tabs.
        const done = last.then(run);
        // A failed run must not block those behind it, so the chain swallows the error; the caller
        // still gets it from done.
        last = done.catch(() => {});
        return done;
      },
    };
  }

  test('renew once, and sign out together', async () => {
    const peerHost = browser();
    const { http, calls } = scriptedFetch(() => reply(authResponse('new')));
    const options = testOptions({ clock, store, fetch: http, peerHost, onAuthChange });
    const [first, second] = [new ClientBase(options), new ClientBase(options)];
    await Promise.all([first.restore(), second.restore()]);
    // The second tab waits for its turn and then finds the first one's new tokens in the store, so
    // it sends no request.
    expect(await Promise.all([first.accessToken(), second.accessToken()])).toEqual([
      'access-new',
      'access-new',
    ]);
    expect(calls).toHaveLength(1);

    onAuthChange.mockClear();
    await first.clear();
    await settle();
    expect(second.signedIn).toBe(false);
    // One call from each tab: the first by its own sign-out, the second by hearing of it.
    expect(onAuthChange.mock.calls).toEqual([[false], [false]]);
  });

  test.each([
    ['hears of it', browser()],
    ['finds out when it is refused', { openChannel: () => ({ postMessage() {} }) }],
  ])('a tab whose account another tab left %s, and leaves the new tokens', async (_, peerHost) => {
    const { http } = scriptedFetch(() => refusal(401, 'revoked'));
    const options = testOptions({ clock, store, fetch: http, peerHost, onAuthChange });
    const [first, second] = [new ClientBase(options), new ClientBase(options)];
    await first.restore();
    // Another device id in the shared store is what marks these tokens as a different sign-in.
    await second.save({ ...authResponse('second'), device: { id: 'device-2' } });
    await settle();
    await first.refresh().catch(() => {});
    expect(first).toMatchObject({ signedIn: false, replaced: true });
    // The second tab's sign-in, then the first tab's loss. Restoring announced nothing.
    expect(onAuthChange.mock.calls).toEqual([[true], [false]]);
    expect(await storedToken()).toBe('access-second');
  });

  test('a signed-out tab hears that another has signed in, but not that it has signed out', async () => {
    const peerHost = browser();
    store = memoryStore();
    const { tokens } = await keeper(() => reply({}), { peerHost });
    const other = new ClientBase(testOptions({ clock, store, peerHost }));
    await other.clear();
    await settle();
    // A tab that is signed out already has nothing to lose, so the other's sign-out isn't news.
    expect(onAuthChange).not.toHaveBeenCalled();
    await other.save(authResponse());
    await settle();
    expect(tokens).toMatchObject({ signedIn: false, replaced: true });
    expect(onAuthChange.mock.calls).toEqual([[false]]);
  });

  test('a tab that signs out twice at once still leaves no tokens', async () => {
    const { tokens } = await keeper(() => reply({}), { peerHost: browser() });
    await Promise.all([tokens.clear(), tokens.clear()]);
    // The second sign-out isn't mistaken for another tab's sign-in.
    expect(tokens.replaced).toBe(false);
    expect(await store.get(TOKENS_KEY)).toBeNull();
  });

  test('a refused tab takes over what the other renewed', async () => {
    // Plays the other tab: it stores renewed tokens for the same device while this tab's request
    // is under way, then refuses that request.
    const { tokens } = await keeper(async () => {
      const renewed = { accessToken: 'access-other', refreshToken: 'refresh-other', deviceId: 'device-1' };
      await store.set(TOKENS_KEY, JSON.stringify({ ...renewed, expiresAt: clock.now() + 3_600_000 }));
      return refusal(401, 'reused');
    });
    // This renewal still fails, but the client stays signed in, and the next call gets the other
    // tab's token.
    await expect(tokens.refresh()).rejects.toMatchObject({ code: 'reused' });
    expect(await tokens.accessToken()).toBe('access-other');
  });
});
