/*
 * Drives the whole connection through a real client, with sockets, HTTP answers and time under the
 * test's control. `connect` builds the client and waits for the first dial, `opened` also opens
 * that socket, and further helpers let time pass or wait for the next dial. State callbacks and
 * hub signals go into the one list `news`, so the tests can check their order relative to each
 * other. HTTP calls are read through `lines`, which shows when the token was renewed or the
 * sign-in questioned.
 */
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import { beforeEach, describe, expect, test } from 'vitest';
import { OstrelClient } from '../ostrel-client';
import { type FakeSocket, fakeSockets } from '../testing/fake-socket';
import { ManualClock, settle } from '../testing/manual-clock';
import { type Call, refusal, reply, scriptedFetch } from '../testing/scripted-fetch';
import { API, authResponse, signedInStore, testOptions } from '../testing/test-client';
import type { ConnectOptions } from './realtime';

const HOUR = 3_600_000;
const REFRESH = `POST ${API}/v1/auth/refresh`;
const ME = `GET ${API}/v1/me`;

let clock: ManualClock;
let sockets: FakeSocket[];
let client: OstrelClient;
let lines: () => string[];
let news: string[];

/** Answers every call with a good sign-in unless told otherwise. */
async function connect(
  options: ConnectOptions = {},
  answer: (call: Call) => Response | Promise<Response> = ok,
) {
  const fake = fakeSockets();
  const scripted = scriptedFetch(answer);
  sockets = fake.sockets;
  lines = scripted.lines;
  // The token lasts an hour by the test's clock, so no renewal falls due in tests that cover
  // seconds.
  const store = await signedInStore(clock.now() + HOUR);
  client = new OstrelClient(testOptions({ clock, store, fetch: scripted.http, WebSocketImpl: fake.Socket }));
  await client.restore();
  // Subscribed before the connection exists, so that its first signal is heard too.
  client.events.onSocket('open', ({ reconnect, downMs }) => news.push(`open ${reconnect} ${downMs}`));
  client.events.onSocket('closed', ({ final }) => news.push(`closed ${final}`));
  const handle = client.connect({
    onState: (state) => news.push(state),
    onReconnect: ({ downMs }) => news.push(`reconnect ${downMs}`),
    ...options,
  });
  // Dialling awaits the event checks and the token first; the socket exists only after these have
  // settled.
  await settle();
  return handle;
}

/**
 * Numbers the tokens, so that a test can tell which renewal a token came from.
 */
let renewals = 0;
const ok = ({ url }: Call) => reply(url.endsWith('/refresh') ? authResponse(`new-${++renewals}`) : {});

const socket = () => sockets.at(-1)!;

/**
 * Forgets the news of the opening, so that tests see only what follows. The socket counts as a
 * prompt first one and was announced without waiting for the server's "subscribed".
 */
async function opened(options?: ConnectOptions, answer?: (call: Call) => Response | Promise<Response>) {
  const handle = await connect(options, answer);
  socket().opens();
  news.length = 0;
  return handle;
}

const received = (channel: string) =>
  socket().received.filter((frame) => (frame as { ch: string }).ch === channel);

/** Time passes on a healthy socket. */
async function answeringPings(ms: number) {
  // A pong every five seconds keeps the silence far below the 40 seconds that end a socket.
  for (let passed = 0; passed < ms; passed += 5000) {
    socket().says({ ch: 'pong', kind: 'pong' });
    await clock.advance(5000);
  }
}

/** How long the client waits until it dials again. */
async function redialledAfter() {
  const from = clock.now();
  const count = sockets.length;
  // Moves in steps of 25 ms, to which the result is rounded up. It never returns if no dial is
  // pending.
  while (sockets.length === count) await clock.advance(25);
  return clock.now() - from;
}

beforeEach(() => {
  clock = new ManualClock();
  news = [];
  renewals = 0;
});

describe('a socket', () => {
  test('opens with the token, says who is there and is announced at once', async () => {
    const handle = await connect({ viewing: () => 'chat-1' });
    expect(handle.send({ ch: 'hands', kind: 'rpc' })).toBe(false);
    expect([socket().url, socket().protocols]).toEqual([
      'wss://edge.test/v1/connect',
      ['bearer', 'access-old'],
    ]);
    socket().opens();
    expect(news).toEqual(['connecting', 'open', 'open false 0']);
    // In the background nobody is looking at anything, so the frame carries null although
    // `viewing` still returns "chat-1".
    expect(handle.setForeground(false)).toBe(true);
    expect(socket().received).toEqual([
      { ch: 'presence', kind: 'foreground', body: { foreground: true, viewing: 'chat-1' } },
      { ch: 'presence', kind: 'foreground', body: { foreground: false, viewing: null } },
    ]);
  });

  test('hands its frames to the caller first, then to whoever listens', async () => {
    await opened({ onFrame: (frame) => news.push(`frame ${JSON.stringify(frame)}`) });
    client.events.on('session.deleted', ({ sessionId }) => news.push(`deleted ${sessionId}`));
    client.events.onSocket('instance', ({ status }) => news.push(status));
    socket().says('no json');
    socket().says({ ch: 'events', kind: 'subscribed' });
    socket().says({ ch: 'events', kind: 'session.deleted', body: { sessionId: 's1' } });
    socket().says({ ch: 'presence', kind: 'instance', body: { status: 'running' } });
    expect(news.filter((line) => !line.startsWith('frame'))).toEqual(['deleted s1', 'running']);
    // Three frames that are JSON plus two events make five; the text that isn't JSON reaches
    // nobody.
    expect(news).toHaveLength(5);
  });

  test('is dialled once the app can load more of itself, and makes up for a long wait', async () => {
    let tries = 0;
    const ready = async () => {
      // A failed load counts as a failed dial, so the next try comes after the usual 500 ms.
      if (tries++ === 0) throw new TypeError('Failed to fetch');
    };
    await connect({ ready });
    expect(sockets).toHaveLength(0);
    await clock.advance(1000);
    expect(sockets).toHaveLength(1);

    await connect({ ready: () => new Promise<void>((resolve) => void clock.after(5000, resolve)) });
    await clock.advance(5000);
    socket().opens();
    socket().says({ ch: 'events', kind: 'subscribed' });
    // No socket failed here, so the wait counts from the start of the connection. At 5000 ms it
    // exceeds the one second up to which a first socket is announced as a fresh start.
    expect(news).toContain('open true 5000');
  });

  test('that lost frames makes everybody reload', async () => {
    await opened();
    // Number 3 is missing. The socket stays open, which is why the gap is reported with a length
    // of 0.
    for (const seq of [1, 2, 4]) socket().says({ ch: 'events', kind: 'payment', seq });
    await clock.advance(1500);
    expect(news).toEqual(['reconnect 0', 'open true 0']);
  });

  test('repeats what the user is looking at', async () => {
    await opened({ viewing: () => 'chat-1' });
    await answeringPings(180_000);
    // One frame from the opening and three repeats.
    expect(received('presence')).toHaveLength(4);
  });
});

describe('after the end of a socket', () => {
  test.each([1006, EDGE_CLOSE.replaced, EDGE_CLOSE.sleeping, EDGE_CLOSE.rateLimited])(
    'with code %d the next one follows soon, and everybody reloads once the server has subscribed it',
    async (code) => {
      await opened();
      socket().ends(code);
      expect(await redialledAfter()).toBe(500);
      // Still connecting for 200 ms after the wait of 500, which adds up to the 700 reported
      // below.
      await clock.advance(200);
      socket().opens();
      expect(news).toEqual(['closed false', 'closed', 'connecting', 'open']);
      news.length = 0;
      socket().says({ ch: 'events', kind: 'subscribed' });
      // Runs past the 1500 ms after which the reload would come unasked, to show that it isn't
      // announced twice.
      await clock.advance(5000);
      expect(news).toEqual(['reconnect 700', 'open true 700']);
      expect(lines()).toEqual([]);
    },
  );

  test('the reload comes without a word of the server too, but never for a socket that is gone again', async () => {
    await opened();
    socket().ends();
    await redialledAfter();
    socket().opens();
    // One millisecond before the announcement is due. The end of the socket has to cancel that
    // timer.
    await clock.advance(1499);
    socket().ends();
    await redialledAfter();
    socket().opens();
    news.length = 0;
    await clock.advance(1500);
    expect(news).toEqual(['reconnect 500', 'open true 500']);
  });

  test('a first socket that took several dials is announced like a later one: what was loaded may be old', async () => {
    await connect();
    socket().ends();
    await redialledAfter();
    news.length = 0;
    socket().opens();
    await clock.advance(1500);
    // The earlier failure marks the start of the gap, so this isn't treated as a fresh start even
    // though no socket had opened before.
    expect(news).toEqual(['open', 'reconnect 500', 'open true 500']);
  });

  test('the waits grow up to half a minute and start again after an open', async () => {
    await opened();
    const waits: number[] = [];
    for (let i = 0; i < 8; i++) {
      socket().ends();
      waits.push(await redialledAfter());
    }
    // Each wait doubles; after 16 seconds the next would be 32, which the limit cuts to 30.
    expect(waits).toEqual([500, 1000, 2000, 4000, 8000, 16_000, 30_000, 30_000]);
    socket().opens();
    socket().ends();
    expect(await redialledAfter()).toBe(500);
  });

  test('an expired token is renewed before the next dial', async () => {
    await opened();
    socket().ends(EDGE_CLOSE.tokenExpired);
    await redialledAfter();
    // The old token still has an hour by the client's clock. The close code alone causes the
    // renewal.
    expect(socket().protocols).toEqual(['bearer', 'access-new-1']);
  });

  test('a sign-in that still holds although the server called it revoked is used again', async () => {
    await opened();
    socket().ends(EDGE_CLOSE.revoked);
    await redialledAfter();
    // One question about the sign-in and no refresh: the answer was good, so the connection dials
    // on with the tokens it has.
    expect(lines()).toEqual([ME]);
  });

  test('a revoked sign-in ends the connection', async () => {
    await opened({}, () => refusal(401, 'revoked'));
    socket().ends(EDGE_CLOSE.revoked);
    await clock.advance(HOUR);
    expect(sockets).toHaveLength(1);
    // The first pair tells of the socket's end, the second of the whole connection's, after the
    // refused call has cost the client its tokens.
    expect(news).toEqual(['closed false', 'closed', 'closed true', 'closed']);
    expect(client.tokenListeners.size).toBe(0);
  });

  test('two that never opened raise the question whether the sign-in holds, once in half a minute', async () => {
    await connect();
    // The counts are totals. The second failure asks; the third and fourth come 1 and 3 seconds
    // later, within the 30 seconds between two questions.
    for (const probes of [0, 1, 1, 1]) {
      socket().ends();
      await redialledAfter();
      expect(lines()).toEqual(Array(probes).fill(ME));
    }
  });
});

describe('silence', () => {
  test('is broken by pings, and ends a socket that says nothing for 40 seconds', async () => {
    await opened();
    await clock.advance(39_999);
    // The check runs every 20 seconds: the first sends a ping, the second, at 40, finds the
    // silence too long.
    expect(received('ping')).toHaveLength(1);
    expect(news).toEqual([]);
    await clock.advance(1);
    expect(news).toEqual(['closed false', 'closed']);
    expect(await redialledAfter()).toBe(500);
  });

  test('is no shorter or longer for a clock that is set', async () => {
    await opened();
    // Silence is measured in elapsed time, which setting the clock must not touch. Otherwise a
    // jump forward would end a healthy socket and a jump back would keep a dead one.
    clock.set(HOUR);
    await clock.advance(20_000);
    expect(news).toEqual([]);
    clock.set(-2 * HOUR);
    await clock.advance(20_000);
    expect(news).toEqual(['closed false', 'closed']);
  });

  test('ends a socket that never opens', async () => {
    await connect();
    // The watch starts with the dial and not with the opening: 40 seconds of silence, then 500 ms
    // until the next dial.
    await clock.advance(40_500);
    expect(sockets).toHaveLength(2);
  });
});

describe('the token on an open socket', () => {
  test.each([
    [60, 5000],
    [3600, 3_510_000],
  ])('that lasts %d seconds is renewed after %d ms and passed on', async (seconds, wait) => {
    await connect();
    // Saved before the opening, because that is when the renewal is planned from the token's
    // expiry.
    await client.save(authResponse('second', seconds));
    socket().opens();
    await answeringPings(wait - 5000);
    expect(lines()).toEqual([]);
    await answeringPings(5000);
    expect(lines()).toEqual([REFRESH]);
    expect(socket().received.at(-1)).toEqual({ ch: 'auth', kind: 'token', body: { token: 'access-new-1' } });
  });

  test('is renewed again and again while the server fails, until somebody succeeds', async () => {
    let broken = true;
    await connect({}, (call) => (broken ? refusal(500, 'broken') : ok(call)));
    await client.save(authResponse('second', 60));
    socket().opens();
    const tries: number[] = [];
    for (let second = 5; second <= 60; second += 5) {
      await answeringPings(5000);
      if (lines().length > tries.length) tries.push(second);
    }
    // After the first try at 5 seconds the waits double: 5, 10, then 20.
    expect(tries).toEqual([5, 10, 20, 40]);

    broken = false;
    // Renewed behind the connection's back. Its pending retry has to notice the later expiry and
    // make no call of its own.
    await client.refresh();
    const count = lines().length;
    await answeringPings(600_000);
    expect(lines()).toHaveLength(count);
  });
});

describe('the handle', () => {
  test('dials at once when asked, and only when nothing else is under way', async () => {
    const handle = await opened();
    handle.retryNow();
    socket().ends();
    handle.retryNow();
    // The first call is still dialling, so this one does nothing.
    handle.retryNow();
    await settle();
    expect(sockets).toHaveLength(2);
    handle.retryNow();
    // Long enough for the redial that was planned at the end of the socket, had `retryNow` not
    // cancelled it.
    await clock.advance(1000);
    expect(sockets).toHaveLength(2);
  });

  test('the late end of a replaced socket touches nothing of the next one', async () => {
    const handle = await opened();
    const first = socket();
    // Leaves the socket closing, with its end not yet reported, when the next one is dialled.
    first.close();
    handle.retryNow();
    await settle();
    socket().opens();
    await clock.advance(1500);
    news.length = 0;
    first.says({ ch: 'presence', kind: 'instance', body: { status: 'asleep' } });
    first.ends(EDGE_CLOSE.revoked);
    await clock.advance(10_000);
    expect(news).toEqual([]);
    expect([sockets.length, client.events.connected, client.events.instanceStatus]).toEqual([2, true, null]);
  });

  test('a slow question about the sign-in dials no second socket beside the new one', async () => {
    let answerMe: (response: Response) => void = () => {};
    const handle = await opened({}, (call) =>
      call.url.endsWith('/me') ? new Promise((resolve) => (answerMe = resolve)) : ok(call),
    );
    socket().ends(EDGE_CLOSE.revoked);
    handle.retryNow();
    await settle();
    socket().opens();
    // The answer arrives when a new socket already stands, so the redial that normally follows it
    // must not happen.
    answerMe(reply({}));
    await clock.advance(5000);
    expect(sockets).toHaveLength(2);
  });

  test('ends everything when closed, also in the middle of a dial', async () => {
    const handle = await opened();
    handle.close();
    expect(socket().readyState).toBe(2);
    socket().ends();
    await clock.advance(HOUR);
    // The caller closed the connection itself, so the hub hears of the end but `onState` doesn't.
    expect([news, sockets.length, client.tokenListeners.size]).toEqual([['closed true'], 1, 0]);

    // Closed while the dial still waits for the checks and the token; once it goes on, it must
    // open nothing.
    client.connect().close();
    await clock.advance(HOUR);
    expect(sockets).toHaveLength(1);
  });

  test('is dead from the start while signed out', async () => {
    await connect();
    await client.clear();
    // Without tokens the connection ends during its construction, and `retryNow` can't revive it.
    client.connect({ onState: (state) => news.push(`second ${state}`) }).retryNow();
    await clock.advance(1000);
    expect(sockets).toHaveLength(1);
    expect(news).toContain('second closed');
  });
});
