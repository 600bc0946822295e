/*
 * Checks the account client against scripted answers, a clock that moves only by hand and a store
 * that starts signed in unless a test brings its own. `signedIn` builds and restores the client;
 * the recorded calls then show what was sent, and the shared `onAuthChange` shows which changes of
 * sign-in were reported. Tests of races hold the answers back, let the requests go out with
 * `settle`, and then answer in the order that matters.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { ClientOptions } from '../client-options';
import { memoryStore } from '../sign-in/memory-store';
import { ManualClock, settle } from '../testing/manual-clock';
import { type Call, refusal, reply, scriptedFetch } from '../testing/scripted-fetch';
import { API, authResponse, EDGE, signedInStore, testOptions } from '../testing/test-client';
import { AccountDomain } from './account-domain';

const onAuthChange = vi.fn();
let clock: ManualClock;
beforeEach(() => {
  clock = new ManualClock();
  onAuthChange.mockClear();
});
// Puts back the spied `Intl` method, so that its made-up time zone doesn't reach later tests.
afterEach(() => void vi.restoreAllMocks());

async function signedIn(
  answer: (call: Call) => Response | Promise<Response> = () => reply({}),
  options: Partial<ClientOptions> = {},
) {
  const { http, calls, lines } = scriptedFetch(answer);
  const store = await signedInStore(clock.now() + 3_600_000);
  // The options come last, so a test can replace any default, such as the store to begin signed
  // out.
  const client = new AccountDomain(testOptions({ clock, store, fetch: http, onAuthChange, ...options }));
  await client.restore();
  return { client, calls, lines };
}

const device = { name: 'Test phone', platform: 'android', publicKey: 'public-key' };

describe('signing in', () => {
  // Each row has a name, the call, its path and the fields of its body; the device is expected on
  // top of them.
  test.each<[string, (client: AccountDomain) => Promise<unknown>, string, object]>([
    [
      'signup',
      (c) => c.signup('a@b.org', 'pw', 'Ann'),
      'auth/signup',
      { email: 'a@b.org', password: 'pw', name: 'Ann' },
    ],
    ['login', (c) => c.login('a@b.org', 'pw'), 'auth/login', { email: 'a@b.org', password: 'pw' }],
    ['code', (c) => c.magicVerify('a@b.org', '123'), 'auth/magic/verify', { email: 'a@b.org', code: '123' }],
    [
      'reset',
      (c) => c.resetPassword('a@b.org', '1', 'pw'),
      'auth/password/reset',
      { email: 'a@b.org', code: '1', password: 'pw' },
    ],
    ['passkey', (c) => c.passkeySignIn({ id: 'p' }), 'auth/passkey/verify', { response: { id: 'p' } }],
    ['provider', (c) => c.oauthExchange('x'), 'auth/oauth/exchange', { exchange: 'x' }],
    ['setup', (c) => c.setupInit({ setupToken: 't' }), 'setup/init', { setupToken: 't' }],
  ])('by %s presents the device and keeps the answer', async (_, signIn, path, fields) => {
    const notice = 'password_cleared';
    const { client, calls } = await signedIn(() => reply({ ...authResponse(), notice }), {
      store: memoryStore(),
    });
    await signIn(client);
    // Matching against an array also checks its length, so a second request would fail here.
    expect(calls).toMatchObject([{ method: 'POST', url: `${API}/v1/${path}`, json: { ...fields, device } }]);
    // Signing in must work without a session, so no authorization may be sent.
    expect(calls[0]?.headers.has('authorization')).toBe(false);
    expect(client).toMatchObject({ signedIn: true, deviceId: 'device-1', lastNotice: notice });
    expect(onAuthChange.mock.calls).toEqual([[true]]);
  });

  test('waits for the wipe of the account before', async () => {
    // Does nothing until the client calls `ready`, which puts the real resolver here. Calling it
    // earlier would leave the login waiting forever.
    let wiped = () => {};
    const ready = () => new Promise<void>((resolve) => (wiped = resolve));
    const { client, calls } = await signedIn(() => reply(authResponse()), { ready });
    const login = client.login('a@b.org', 'pw');
    await client.clear();
    await settle();
    // The login was started before the clear, and still nothing has gone out while the wipe is
    // pending.
    expect(calls).toEqual([]);
    wiped();
    await login;
    expect(client.signedIn).toBe(true);
  });

  test('the faster of two sign-ins wins, and the other one says that it failed', async () => {
    const answers: ((response: Response) => void)[] = [];
    const { client } = await signedIn(() => new Promise((resolve) => answers.push(resolve)));
    // The expectation is attached before the answers come, so that the rejection never goes
    // unhandled.
    const slow = expect(client.login('slow@b.org', 'pw')).rejects.toMatchObject({ name: 'AbortError' });
    const fast = client.login('fast@b.org', 'pw');
    // Both requests must be out before they are answered. Otherwise `answers[1]` is missing, the
    // `?.` skips it silently and the test hangs.
    await settle();
    answers[1]?.(reply(authResponse('fast')));
    await fast;
    // The slow login gets a good answer too, but too late: it must neither succeed nor replace the
    // user of the fast one.
    answers[0]?.(reply(authResponse('slow')));
    await slow;
    expect(client.user?.id).toBe('user-fast');
  });

  test('who waits at the form hears of a server that never answers', async () => {
    // This request ends only when its signal aborts, so it is up to the client to give up. It
    // fails with a plain `Error`, while the form must get the `TypeError` of a failed connection.
    const { client } = await signedIn(
      ({ init }) =>
        new Promise((_resolve, reject) => init.signal?.addEventListener('abort', () => reject(new Error()))),
    );
    const login = expect(client.login('a@b.org', 'pw')).rejects.toBeInstanceOf(TypeError);
    // Half a minute of simulated time is enough for the client to give up.
    await clock.advance(30_000);
    await login;
  });

  test.each<[string, (client: AccountDomain) => Promise<object>]>([
    ['config', (c) => c.config()],
    ['magicStart', (c) => c.magicStart('a@b.org')],
    ['ssoDiscover', (c) => c.ssoDiscover('a@b.org')],
    ['sendDeleteCode', (c) => c.sendDeleteCode()],
  ])('%s says nothing when its answer is empty', async (_, ask) => {
    // A 204 has no body to parse; callers still get an object whose fields they can read.
    const { client } = await signedIn(() => new Response(null, { status: 204 }));
    expect(await ask(client)).toEqual({});
  });

  test("a company's page learns which device asks", async () => {
    const { client } = await signedIn();
    // The path writes a space as `%20`, the query as a plus sign.
    const query = 'platform=android&name=Test+phone&publicKey=public-key';
    expect(await client.ssoStartUrl('a b', 'ann@b.org', null, { app: true })).toBe(
      `${API}/v1/sso/a%20b/start?${query}&app=1&login_hint=ann%40b.org`,
    );
    // The device's own fields replace what the given address says, so `name=x` becomes the phone's
    // name. A `login_hint` that is already there wins over the e-mail address passed in.
    const given = 'https://sso.test/?name=x&login_hint=bob';
    expect(await client.ssoStartUrl('a', 'ann@b.org', given)).toBe(
      'https://sso.test/?name=Test+phone&login_hint=bob&platform=android&publicKey=public-key',
    );
  });

  test('only the calls that e-mail a code carry the development key', async () => {
    const { client, calls } = await signedIn(() => reply({ devCode: '1' }), { devEchoKey: 'dev' });
    await client.magicStart('a@b.org');
    await client.sendVerifyEmailCode();
    await client.sendReauthCode('password');
    await client.sendDeleteCode();
    await client.wake();
    // One entry for each call, in order. The last is `wake`, which sends no code; a missing header
    // reads as null.
    expect(calls.map(({ headers }) => headers.get('x-ostrel-dev-key'))).toEqual([
      'dev',
      'dev',
      'dev',
      'dev',
      null,
    ]);
  });
});

describe('signing out', () => {
  test('works without the server', async () => {
    const { client } = await signedIn(() => Promise.reject(new TypeError('offline')));
    await client.logout();
    expect(client.signedIn).toBe(false);
    // A single report, for the end. Restoring the stored session before it reported nothing.
    expect(onAuthChange.mock.calls).toEqual([[false]]);
  });

  test('everywhere, and deleting the account, need the server', async () => {
    // The server refuses first and accepts later, so one client shows both outcomes.
    let refused = true;
    const { client, calls } = await signedIn(() =>
      refused ? refusal(403, 'reauth_required') : reply(undefined, 204),
    );
    await expect(client.logoutAll()).rejects.toMatchObject({ status: 403 });
    await expect(client.deleteAccount('a@b.org')).rejects.toMatchObject({ status: 403 });
    // A refused request must leave the session as it was, so that the user can confirm who they
    // are and try again.
    expect(client.signedIn).toBe(true);
    refused = false;
    // The spaces around the address are gone in the body that is sent.
    await client.deleteAccount(' a@b.org ', { code: '1' });
    expect(calls.at(-1)).toMatchObject({ method: 'DELETE', json: { email: 'a@b.org', code: '1' } });
    expect(client.signedIn).toBe(false);
  });

  test('late, leaves the next sign-in and its user alone', async () => {
    // Answers are kept in the order of the requests: first the logout, then `me`.
    const answers: ((response: Response) => void)[] = [];
    const { client } = await signedIn(() => new Promise((resolve) => answers.push(resolve)));
    const late = client.logout();
    const refused = expect(client.me()).rejects.toMatchObject({ name: 'AbortError' });
    await settle();
    // The account changes while both requests are still open. Their answers then belong to a
    // session that is over.
    await client.clear();
    await client.save(authResponse('second'));
    answers[0]?.(reply(undefined, 204));
    // This answer carries the first user. Had `me` stored it, the second account would show the
    // wrong person.
    answers[1]?.(reply({ user: authResponse('first').user }));
    await Promise.all([late, refused]);
    expect(client.user?.id).toBe('user-second');
    expect(client.signedIn).toBe(true);
  });
});

// Each row has a call, its request in short form and the body, if there is one. Empty, zero and
// undefined parameters are left out of the query: a `limit` of 0 sends none, a `limit` of 5 sends
// `limit=5`.
test.each<[(client: AccountDomain) => Promise<unknown>, string, object?]>([
  [(c) => c.devices({ includeRevoked: true }), 'GET api/v1/devices?include=revoked'],
  [(c) => c.renameDevice('a/b', 'New'), 'PATCH api/v1/devices/a%2Fb', { name: 'New' }],
  [
    (c) => c.setPushToken('t', 'fcm'),
    'POST api/v1/devices/device-1/push-token',
    { token: 't', provider: 'fcm' },
  ],
  [(c) => c.sleep(), 'POST api/v1/instance/sleep', { force: false }],
  [(c) => c.starters({ locale: '', tz: 'Europe/Oslo', n: 0 }), 'GET api/v1/starters?tz=Europe%2FOslo'],
  [(c) => c.payments({ limit: 0 }), 'GET api/v1/payments'],
  [(c) => c.payments({ status: 'proposed', limit: 5 }), 'GET api/v1/payments?status=proposed&limit=5'],
  [(c) => c.downloadDataExport('a/b'), 'GET api/v1/account/export/a%2Fb/download'],
  [(c) => c.credentialRequests(), 'GET api/v1/credential-requests?status=pending'],
  [(c) => c.deletePasskey('p'), 'DELETE api/v1/passkeys/p'],
  [(c) => c.deletePasskey('p', 'x'), 'DELETE api/v1/passkeys/p', { proof: 'x' }],
  [(c) => c.orgUsageItems({ member: 'a b' }), 'GET api/v1/orgs/current/usage/items?member=a%20b'],
  [
    (c) => c.orgUsageItems({ member: 'a', range: '7d' }),
    'GET api/v1/orgs/current/usage/items?range=7d&member=a',
  ],
  [
    (c) => c.telegramLinkPassword('pw'),
    'POST edge/u/ostrel-cloud/telegram/link/password',
    { password: 'pw' },
  ],
  [(c) => c.emergencyStopNode('n 1'), 'POST edge/u/ostrel-cloud/nodes/n%201/stop', {}],
  [(c) => c.admin.users({ q: 'ann', page: undefined }), 'GET api/v1/admin/users?q=ann'],
  [(c) => c.admin.logs('i'), 'GET api/v1/admin/instances/i/logs?tail=200'],
])('%s', async (call, line, json) => {
  const { client, calls, lines } = await signedIn();
  // Not each takes an empty answer.
  await call(client).catch(() => {});
  // Puts the base addresses in for the short names: `GET api/v1/payments` begins with `API` after
  // the method. Comparing the whole list also proves that there was just one request.
  expect(lines()).toEqual([line.replace(' api', ` ${API}`).replace(' edge', ` ${EDGE}`)]);
  expect(calls[0]?.json).toEqual(json);
});

test('the server hears of the time zone only when it has changed', async () => {
  // Read before the spy is set, so that the fields other than the time zone stay real.
  const options = new Intl.DateTimeFormat().resolvedOptions();
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue({
    ...options,
    timeZone: 'Europe/Oslo',
  });
  const { client, calls, lines } = await signedIn(() => reply({ timeZone: 'Europe/Oslo' }));
  // The known zone equals the device's, so there is nothing to send and null comes back.
  expect(await client.syncTimeZone({ timeZone: 'Europe/Oslo' })).toBeNull();
  expect(calls).toEqual([]);
  // Tokyo is what the server knew and Oslo is where the device is: the device's zone is sent, and
  // the server's answer is returned.
  expect(await client.syncTimeZone({ timeZone: 'Asia/Tokyo' })).toEqual({ timeZone: 'Europe/Oslo' });
  // The refresh at the edge may still be on its way when the settings have been answered.
  await settle();
  expect(calls[0]?.json).toEqual({ timeZone: 'Europe/Oslo' });
  expect(lines()).toEqual([`PATCH ${API}/v1/settings`, `POST ${EDGE}/u/ostrel-cloud/settings/refresh`]);
});

test('push tokens belong to a signed-in device', async () => {
  // `undefined` picks the default answer; the empty store means that nobody is signed in.
  const { client, calls } = await signedIn(undefined, { store: memoryStore() });
  await expect(client.setPushToken('t', 'fcm')).rejects.toThrow('Not signed in');
  // Setting a token fails without a session, while clearing one has nothing to do and ends
  // quietly. Neither sends a request.
  await client.clearPushToken();
  expect(calls).toEqual([]);
});

describe('expected refusals are answers', () => {
  // These statuses have a plain meaning for the caller: no key, no approvals, or an approval that
  // can't be answered any more.
  test.each<[(client: AccountDomain) => Promise<unknown>, number, unknown]>([
    [(c) => c.vapidPublicKey(), 404, null],
    [(c) => c.nodeApprovals(), 404, []],
    [(c) => c.nodeApprovals(), 405, []],
    [(c) => c.answerNodeApproval('a', true), 404, false],
    [(c) => c.answerNodeApproval('a', true), 409, false],
  ])('%s with %d', async (call, status, result) => {
    const { client } = await signedIn(() => refusal(status, 'x'));
    expect(await call(client)).toEqual(result);
  });

  // A server error must stay an error, or a broken server would look like one with nothing to
  // approve.
  test.each<(client: AccountDomain) => Promise<unknown>>([
    (c) => c.vapidPublicKey(),
    (c) => c.nodeApprovals(),
    (c) => c.answerNodeApproval('a', true),
  ])('%s fails on others', async (call) => {
    const { client } = await signedIn(() => refusal(500, 'x'));
    await expect(call(client)).rejects.toMatchObject({ status: 500 });
  });
});

test("the computers' approvals are none only where the server says so", async () => {
  const asked = (answer: unknown) =>
    signedIn(() => reply(answer)).then(({ client }) => client.nodeApprovals());
  // An object without a list counts as no approvals, but null is no proper answer and fails as a
  // 502, although the server sent no such status.
  expect(await asked({})).toEqual([]);
  await expect(asked(null)).rejects.toMatchObject({ status: 502 });
});

test('a computer is answered with the proof only when its action is allowed', async () => {
  const { client, calls } = await signedIn();
  const proof = { ts: 1, nonce: 'n', signer: 'device-1', sig: 's' };
  await client.answerNodeApproval('a', true, proof);
  await client.answerNodeApproval('a', false, proof);
  // The refusal leaves the proof out even though the caller passed one; the exact comparison would
  // catch a stray field.
  expect(calls.map(({ json }) => json)).toEqual([{ allow: true, ...proof }, { allow: false }]);
});

test('the computers are listed even when the devices are not', async () => {
  const nodes = [{ id: 'c1', name: 'Mac', os: 'macos', online: true }];
  // Only the list of computers is answered. Any other request fails with 500, and that must not
  // spoil the result.
  const { client } = await signedIn(({ url }) =>
    url.endsWith('/nodes') ? reply({ nodes }) : refusal(500, 'x'),
  );
  expect(await client.computers()).toEqual(nodes);
});
