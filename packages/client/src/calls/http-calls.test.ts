/*
 * Drives a real `OstrelClient` through its calls while a scripted fetch plays the servers and a
 * clock moved by hand plays the time. `signedIn` builds and restores the client; a test then
 * starts calls, advances the clock, ends the sign-in or releases a held answer, and compares the
 * outcome with what was sent. Where a call is meant to fail later, its expectation or `catch` is
 * attached before the step that makes it fail, so that the rejection finds a handler.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { ClientOptions, SendingFetch } from '../client-options';
import { OstrelClient } from '../ostrel-client';
import { memoryStore } from '../sign-in/memory-store';
import { noAnswer, openResponse } from '../testing/bad-network';
import { ManualClock, settle } from '../testing/manual-clock';
import { type Call, refusal, reply, scriptedFetch } from '../testing/scripted-fetch';
import { API, authResponse, EDGE, signedInStore, testOptions } from '../testing/test-client';

let clock: ManualClock;
// A new clock for each test keeps timers and shifted time out of the next one. `void` keeps the
// hook from returning the assigned value.
beforeEach(() => void (clock = new ManualClock()));

/**
 * The options are spread last, so a test can replace even the store, as the signed-out case does.
 * `restore()` has to finish first, because the calls take their token from the restored sign-in.
 */
async function signedIn(
  answer: (call: Call) => Response | Promise<Response>,
  options: Partial<ClientOptions> = {},
) {
  const { http, calls, lines } = scriptedFetch(answer);
  const store = await signedInStore(clock.now() + 3_600_000);
  const client = new OstrelClient(testOptions({ clock, store, fetch: http, ...options }));
  await client.restore();
  return { client, calls, lines };
}

describe('a call', () => {
  test('carries token, body and whatever else the caller passed', async () => {
    const { client, calls } = await signedIn(() => reply({ id: 1 }));
    const options = {
      method: 'PATCH',
      json: { a: 1, b: undefined },
      headers: { 'x-own': 'yes' },
      keepalive: true,
    };
    // `json` becomes the body and the `content-type` header, while members that `send` doesn't
    // take out, such as `keepalive`, go on to fetch.
    expect(await client.request('edge', '/u/x?y=1', options)).toEqual({ id: 1 });
    expect(calls[0]).toMatchObject({ method: 'PATCH', url: `${EDGE}/u/x?y=1`, json: { a: 1 } });
    expect(calls[0]?.init).toMatchObject({ keepalive: true });
    // Compares the whole set of headers, so one that the client adds unasked fails here.
    expect(Object.fromEntries(calls[0]?.headers ?? [])).toEqual({
      authorization: 'Bearer access-old',
      'content-type': 'application/json',
      'x-own': 'yes',
    });
  });

  test('without an answer gives nothing', async () => {
    // Neither answer promises JSON: one is a 204, the other has an empty body without a JSON
    // content type. With that type, an empty body counts as broken off, as the next test shows.
    const answers = [new Response(null, { status: 204 }), new Response('')];
    const { client } = await signedIn(() => answers.shift()!);
    expect(await client.request('api', '/a')).toBeUndefined();
    expect(await client.request('api', '/b')).toBeUndefined();
  });

  test.each(['{"id": 1', ''])('whose answer broke off after %j lost its connection', async (body) => {
    const headers = { 'content-type': 'application/json' };
    const { client } = await signedIn(() => new Response(body, { headers }));
    await expect(client.request('api', '/a')).rejects.toBeInstanceOf(TypeError);
  });

  // `directApiUrl` takes effect when the base is "api" and credentials are "include". The other
  // two calls each lack one of these and keep their usual address.
  test('with credentials goes past the proxy where there is one', async () => {
    const { client, lines } = await signedIn(() => reply({}), { directApiUrl: 'https://direct.test' });
    await client.request('api', '/a', { credentials: 'include' });
    await client.request('api', '/b');
    await client.request('edge', '/c', { credentials: 'include' });
    expect(lines()).toEqual(['GET https://direct.test/a', `GET ${API}/b`, `GET ${EDGE}/c`]);
  });
});

interface Arriving {
  client: OstrelClient;
  answer: ReturnType<typeof openResponse>;
  giveUp(): void;
}

describe('a silent call', () => {
  // Pins the limit to the millisecond: for 20,000 the call is still pending at 19,999 and has
  // failed at 20,000. The aborted signal shows that the request itself was given up too, not just
  // its promise.
  const silentFor = async (call: (client: OstrelClient) => Promise<unknown>, ms: number) => {
    const { client, calls } = await signedIn(noAnswer);
    const ended = vi.fn();
    call(client).catch(ended);
    await clock.advance(ms - 1);
    expect(ended).not.toHaveBeenCalled();
    await clock.advance(1);
    expect(ended).toHaveBeenCalledWith(expect.any(TypeError));
    expect(calls[0]?.init.signal?.aborted).toBe(true);
  };

  // The last number is the limit that each call sets for itself or takes by default. `raw` is
  // timed here because `noAnswer` never gets as far as headers.
  test.each<[string, (client: OstrelClient) => Promise<unknown>, number]>([
    ['usually', (client) => client.request('api', '/a'), 20_000],
    ['when its headers are awaited', (client) => client.raw('edge', '/a'), 20_000],
    ['that a shop has to answer', (client) => client.shopify.restoreChange('c'), 45_000],
    ['to an assistant that may sleep', (client) => client.memory(), 90_000],
  ])('ends as if the connection was lost: %s', (_, call, ms) => silentFor(call, ms));

  test('may take as long as it wants while its body goes out', async () => {
    let onSent = () => {};
    // `hear` is the time limit's own restart function, kept in `onSent` so that the test decides
    // when a part of the body has gone out.
    const sendingFetch: SendingFetch = (_url, _init, hear) => {
      onSent = hear;
      return new Promise(() => {});
    };
    const { client } = await signedIn(() => reply({}), { sendingFetch });
    const over = vi.fn();
    const call = client.request('api', '/a', { method: 'POST', body: 'a', isLong: true, limitMs: 1000 });
    call.catch(over);
    // Five rounds of 900 ms make 4500 ms, far beyond the limit of 1000, yet each `onSent` starts
    // the limit anew. After the last one, 900 ms of silence pass and another 100 end the call.
    for (let times = 0; times < 5; times++) {
      await clock.advance(900);
      onSent();
    }
    await clock.advance(900);
    expect(over).not.toHaveBeenCalled();
    await clock.advance(100);
    expect(over).toHaveBeenCalledWith(expect.any(TypeError));
  });

  test('ends although its answer had begun, and an answered one leaves no timer', async () => {
    const { client } = await signedIn((call) =>
      call.url.endsWith('/half') ? openResponse(call).response : reply('fine'),
    );
    // The headers of `/half` arrive, but its body never ends, so the limit must still run while
    // `request` reads.
    const half = expect(client.request('api', '/half')).rejects.toBeInstanceOf(TypeError);
    await clock.advance(20_000);
    await half;
    await client.request('api', '/a');
    await client.raw('api', '/a');
    // Counts timers after a read answer and after one from `raw` whose body nobody read; both must
    // have cleared theirs.
    expect(clock.waiting).toBe(0);
  });

  // Each row gives an ending and its outcome: the parsed value or the error's name. The last row
  // has to send one more piece after `clear()`, since the sign-in is checked when something
  // arrives.
  test.each<[string, string, (call: Arriving) => unknown]>([
    ['is whole', 'long', ({ answer }) => answer.close()],
    ['falls silent', 'TypeError', () => clock.advance(20_000)],
    ['is not wanted any more', 'AbortError', ({ giveUp }) => giveUp()],
    [
      'comes after its sign-in',
      'AbortError',
      ({ client, answer }) => client.clear().then(() => answer.send('.')),
    ],
  ])('is none whose answer arrives for minutes, until it %s', async (_, outcome, end) => {
    const leaving = new AbortController();
    let answer!: ReturnType<typeof openResponse>;
    const { client } = await signedIn((call) => (answer = openResponse(call)).response);
    const ended = vi.fn();
    client.request('api', '/a', { signal: leaving.signal }).then(ended, ({ name }) => ended(name));
    // Lets the call reach fetch, which is what assigns `answer`; the loop below would otherwise
    // send into nothing.
    await settle();
    // The pieces join to the JSON text "long" followed by 40 spaces, which parsing ignores. 44
    // pieces at 15 seconds take eleven minutes, but no gap reaches the limit of 20 seconds.
    for (const piece of ['"l', 'o', 'n', 'g"', ...Array(40).fill(' ')]) {
      answer.send(piece);
      await clock.advance(15_000);
    }
    expect(ended).not.toHaveBeenCalled();
    await end({ client, answer, giveUp: () => leaving.abort() });
    await settle();
    expect(ended).toHaveBeenCalledWith(outcome);
    expect([answer.isOpen(), clock.waiting]).toEqual([false, 0]);
  });

  test('the body of an unread answer ends only with the caller’s signal', async () => {
    const giveUp = new AbortController();
    const { client } = await signedIn((call) => openResponse(call).response);
    const response = await client.raw('api', '/a', { signal: giveUp.signal });
    const text = expect(response.text()).rejects.toMatchObject({ name: 'AbortError' });
    // Three times the default limit passes without effect, because for `raw` the limit ended with
    // the headers.
    await clock.advance(60_000);
    giveUp.abort();
    await text;
  });
});

// The late answer comes in three shapes, since the sign-in is checked both when headers arrive and
// while the body is read. In the third, the headers are there before the account ends.
test.each<[string, (late: Promise<void>, call: Call) => Response | Promise<Response>]>([
  ['comes', (late) => late.then(() => reply('fine'))],
  ['refuses', (late) => late.then(() => refusal(409, 'conflict'))],
  [
    'has only begun',
    (late, call) => {
      const { response, send, close } = openResponse(call);
      void late.then(() => {
        send('"fine"');
        close();
      });
      return response;
    },
  ],
])('an answer that %s when its account has ended is not heard', async (_, answer) => {
  let end = () => {};
  const late = new Promise<void>((resolve) => (end = resolve));
  const { client } = await signedIn((call) => answer(late, call));
  const refused = expect(client.request('api', '/a')).rejects.toMatchObject({ name: 'AbortError' });
  // A call with `auth: false` belongs to no account, so the same late answer still reaches its
  // caller, as a value or as the code of a refusal.
  const heard = client.request('api', '/a', { auth: false }).catch((error) => error.code);
  // Both calls must be out before the account ends. Otherwise the first would already fail while
  // fetching its token, and the late answer would go untested.
  await settle();
  await client.clear();
  await client.save(authResponse('second'));
  end();
  await refused;
  expect(['fine', 'conflict']).toContain(await heard);
});

test.each(['/u/api/sessions/../messages', '/v1/devices/..', '/u/./x?y=1'])(
  'a call whose id leads elsewhere is not sent: %s',
  async (path) => {
    const { client, calls } = await signedIn(() => reply({}));
    await expect(client.request('edge', path)).rejects.toMatchObject({ status: 404 });
    // Dots are harmless inside a longer segment, in a segment of three, and after the "?". This is
    // the one call that gets sent.
    await client.request('edge', '/u/a..b/...?path=/../c');
    expect(calls).toHaveLength(1);
  },
);

describe('an expired token', () => {
  const renewing = (call: Call) => {
    if (call.url.endsWith('/refresh')) return reply(authResponse('new'));
    return call.headers.get('authorization') === 'Bearer access-new'
      ? reply('fine')
      : refusal(401, 'expired');
  };

  test('is renewed once for all calls that it failed, features included, and each is repeated once', async () => {
    const { client, lines } = await signedIn(renewing);
    const call = (path: string) => client.request('api', path);
    // Only the number of requests matters for this feature call, so either outcome counts as
    // "fine".
    const invites = client.work.myInvites().then(
      () => 'fine',
      () => 'fine',
    );
    expect(await Promise.all([call('/a'), call('/b'), invites])).toEqual(['fine', 'fine', 'fine']);
    expect(lines().filter((line) => line.endsWith('/refresh'))).toHaveLength(1);
    // Three refused calls, one renewal and three repeats make seven.
    expect(lines()).toHaveLength(7);
  });

  // The slow call went out with the old token. When its 401 comes, the client already holds
  // another token, so `ask` skips the renewal and just repeats.
  test('is not renewed again for a call whose refusal comes after the renewal', async () => {
    let refuse = () => {};
    const late = new Promise<void>((resolve) => (refuse = resolve));
    const { client, lines } = await signedIn(async (call) => {
      if (call.url.endsWith('/slow')) await late;
      return renewing(call);
    });
    const slow = client.request('api', '/slow');
    await client.request('api', '/fast');
    refuse();
    expect(await slow).toBe('fine');
    expect(lines().filter((line) => line.endsWith('/refresh'))).toHaveLength(1);
  });

  test('a second refusal is final', async () => {
    const { client, lines } = await signedIn(({ url }) =>
      url.endsWith('/refresh') ? reply(authResponse('new')) : refusal(401, 'not_yours'),
    );
    await expect(client.request('api', '/a')).rejects.toMatchObject({ status: 401, code: 'not_yours' });
    // The call, the renewal and one repeat; the second 401 goes to the caller.
    expect(lines()).toHaveLength(3);
  });

  test('that cannot be renewed fails the call with the reason', async () => {
    const { client } = await signedIn(({ url }) => refusal(url.endsWith('/refresh') ? 403 : 401, 'gone'));
    await expect(client.request('api', '/a')).rejects.toMatchObject({ status: 403 });
    expect(client.signedIn).toBe(false);
  });

  // Both rows send no token, one for want of a sign-in and one by choice. Without a token there is
  // nothing to renew, so a single request goes out.
  test.each([
    ['signed out', true, undefined],
    ['without a token', false, { auth: false }],
  ])('a refusal of a call %s is final at once', async (_, signedOut, options) => {
    const { client, lines, calls } = await signedIn(
      () => refusal(401, 'who'),
      signedOut ? { store: memoryStore() } : {},
    );
    await expect(client.request('api', '/a', options)).rejects.toMatchObject({ code: 'who' });
    expect(lines()).toEqual([`GET ${API}/a`]);
    expect(calls[0]?.headers.has('authorization')).toBe(false);
  });

  test('what one account began is never sent with the token of the next', async () => {
    let renew: (response: Response) => void = () => {};
    const { client, lines } = await signedIn(({ url }) =>
      url.endsWith('/refresh') ? new Promise((resolve) => (renew = resolve)) : refusal(401, 'expired'),
    );
    const call = expect(client.request('api', '/a', { method: 'DELETE' })).rejects.toMatchObject({
      name: 'AbortError',
    });
    // The DELETE has been refused and its renewal hangs when the account changes. The late renewal
    // must neither repeat the DELETE nor replace the second account's tokens.
    await settle();
    await client.clear();
    await client.save(authResponse('second'));
    renew(reply(authResponse('late')));
    await call;
    expect(lines().filter((line) => line.startsWith('DELETE'))).toHaveLength(1);
    expect(client.tokens?.accessToken).toBe('access-second');
  });
});

describe('an instance that cannot take more', () => {
  const busy = (retryAfter?: string) =>
    refusal(429, 'instance_unavailable', retryAfter ? { 'retry-after': retryAfter } : {});

  test('is spared further reads, but not what the user does', async () => {
    const { client, lines } = await signedIn(() => busy());
    await expect(client.request('edge', '/u/a')).rejects.toMatchObject({ status: 429 });
    // Without a `retry-after` header the hold lasts 15 seconds; after 5 of them, 10,000 ms are
    // left.
    await clock.advance(5000);
    const held = {
      status: 429,
      code: 'instance_unavailable',
      message: 'Refused: instance_unavailable',
      retryAfterMs: 10_000,
    };
    await expect(client.request('edge', '/u/b')).rejects.toMatchObject(held);
    await expect(client.request('edge', '/u/b', { method: 'head' })).rejects.toMatchObject(held);
    expect(lines()).toEqual([`GET ${EDGE}/u/a`]);

    // These three pass during the hold: a path outside `/u/`, the other base, and a write. The
    // refused POST also starts the hold anew, so the read below needs `clearInstanceHold()` to get
    // out.
    await client.request('edge', '/other').catch(() => {});
    await client.request('api', '/u/a').catch(() => {});
    await client.request('edge', '/u/b', { method: 'POST' }).catch(() => {});
    expect(lines()).toHaveLength(4);
    client.clearInstanceHold();
    await client.request('edge', '/u/b').catch(() => {});
    expect(lines()).toHaveLength(5);
  });

  // The hold is kept between one second and one minute, and a write can start it as well as a
  // read.
  test.each([
    ['0', 1000],
    ['300', 60_000],
  ])('asking for %s seconds gets %d ms', async (retryAfter, hold) => {
    const { client } = await signedIn(() => busy(retryAfter));
    await client.request('edge', '/u/a', { method: 'POST' }).catch(() => {});
    expect(client.instanceHoldUntil - clock.now()).toBe(hold);
  });

  test('keeps nobody waiting for longer because the clock was set back', async () => {
    const { client, lines } = await signedIn(() => busy());
    await client.request('edge', '/u/a').catch(() => {});
    // The hold now seems to end much later than the maximum of 60,000 ms allows, so it is ignored
    // and the second read is sent.
    clock.set(-3_600_000);
    await client.request('edge', '/u/a').catch(() => {});
    expect(lines()).toHaveLength(2);
  });

  test('keeps nobody waiting who signs in next', async () => {
    const { client } = await signedIn(({ url }) => (url.endsWith('/busy') ? busy() : reply('fine')));
    await client.request('edge', '/u/busy').catch(() => {});
    await client.clear();
    await client.save(authResponse('second'));
    expect(await client.request('edge', '/u/a')).toBe('fine');
  });

  // A hold needs both an instance path on "edge" and the code "instance_unavailable"; each row
  // misses one.
  test.each<['api' | 'edge', string]>([
    ['api', 'instance_unavailable'],
    ['edge', 'rate_limited'],
  ])('is not meant by 429 on %s with %s', async (base, code) => {
    const { client } = await signedIn(() => refusal(429, code));
    await client.request(base, '/u/a').catch(() => {});
    expect(client.instanceHoldUntil).toBe(0);
  });
});

test('open questions of helpers come without waking the instance', async () => {
  const ask = { request_id: 'r1', session_id: 's1', command: 'ls' };
  // Of the four rows one remains: the second repeats `r1`, the third lacks the other members, and
  // the last is null. Once the three answers are used up, a 500 follows, which must fail instead
  // of passing for an empty list.
  const answers = [
    reply({ asks: [ask, { ...ask, command: 'again' }, { request_id: 'r2' }, null] }),
    refusal(503, 'asleep'),
    refusal(404, 'not_found'),
  ];
  const { client, calls } = await signedIn(() => answers.shift() ?? refusal(500, 'broken'));
  expect(await client.swarm.asks()).toEqual({ asks: [{ ...ask, path: [] }] });
  expect(await client.swarm.asks()).toEqual({ asks: [], asleep: true });
  expect(await client.swarm.asks()).toEqual({ asks: [] });
  await expect(client.swarm.asks()).rejects.toMatchObject({ status: 500 });
  expect(calls[0]?.headers.get('x-ostrel-no-wake')).toBe('1');
});
