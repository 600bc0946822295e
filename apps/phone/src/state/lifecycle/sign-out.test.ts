/*
 * Plays whole sign-outs, account deletions and lost sign-ins against a simulated account server,
 * then looks at what the store, the secrets and the stored texts hold. Time passes only when a
 * test advances the network's clock, so limits of many seconds cost no waiting. Tests cause
 * failures by replacing `server.network.http`, wholly or around the real one. State carries over
 * between tests: the hook before each signs ann in again when nobody is signed in.
 */
import '#/state/testing/mock-phone';
import { noAnswer } from '@ruvo/client/testing/bad-network';
import type { Call } from '@ruvo/client/testing/scripted-fetch';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { keyValueStore } from '#/platform/key-value-store';
import { reloadApp } from '#/platform/reload';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { askPhoneApproval } from '#/state/account/phone-approvals';
import { ostrel } from '#/state/connection/ostrel';
import { readDraft, writeDraft } from '#/state/outbox/drafts';
import { outbox } from '#/state/outbox/outbox';
import { newEntry } from '#/state/outbox/outbox-rules';
import { hasPrefill, setPrefill } from '#/state/outbox/prefill';
import { keep } from '#/state/records/kept-changes';
import { writeAt } from '#/state/records/useWritten';
import { AccountServer } from '#/state/testing/account-server';
import { liveOn, secrets, texts } from '#/state/testing/phone';
import { watchSignIn } from './account-end';
import { refreshConnections, refreshMe, refreshNodeApprovals, refreshSessions } from './account-loads';
import { afterSignIn } from './boot';
import { flushNow } from './outbox-flusher';
import { deleteAccount, signOut } from './sign-out';
import { wipeStoredData } from './wipe';

vi.mock('#/platform/reload', () => ({ reloadApp: vi.fn(async () => {}) }));

const server = new AccountServer(1, []);
const { clock } = server.network;
server.network.unlucky = false;
liveOn(server.network);
vi.stubGlobal('WebSocket', server.Socket);
watchSignIn();

/**
 * The code under test waits on timers of the simulated clock, so awaiting it directly could hang.
 * This moves the clock in steps of 50 ms until the promise settles either way, then passes on its
 * value or error. Work that never settles would keep it looping.
 */
async function until<T>(work: Promise<T>): Promise<T> {
  let done = false;
  const settled = () => {
    done = true;
  };
  work.then(settled, settled);
  while (!done) await clock.advance(50);
  return work;
}

beforeEach(async () => {
  if (!getState().signedIn) {
    await until(ostrel.login('ann', 'password'));
    afterSignIn();
  }
  await clock.advance(1000);
});

afterEach(() => void vi.restoreAllMocks());

test('the token goes last, so that the server can still be told of the end', async () => {
  const asked = vi.spyOn(server.network, 'http');
  const approval = askPhoneApproval({ callId: 'c', deadline: clock.now() + 60_000 } as never);
  setPrefill(null, { text: 'Not sent yet', files: [] });
  const account = accountSignal();
  const ended = until(signOut());
  // Looked at before anything is awaited: the live connection stops within the call itself, while
  // the account stays signed in until the server has been told.
  expect(getState()).toMatchObject({ live: 'off', signedIn: true });
  expect(account.aborted).toBe(false);
  await ended;
  expect(asked.mock.calls.map(([url]) => new URL(url).pathname.split('/').at(-1))).toEqual([
    'push-token',
    'logout',
  ]);
  expect(await approval).toBe(false);
  expect(account.aborted).toBe(true);
  expect(hasPrefill(null)).toBe(false);
  expect(getState()).toMatchObject({ signedIn: false, booted: true, notice: null, phoneApprovals: [] });
  expect(secrets.has('ostrel.tokens')).toBe(false);
  expect(secrets.has('ostrel.deviceKey')).toBe(true);
});

test('a server that does not answer is told only so long', async () => {
  vi.spyOn(server.network, 'http').mockReturnValue(new Promise(() => {}));
  const begun = clock.now();
  const ended = signOut();
  // The app may be closed meanwhile, and must not start signed in again.
  await clock.advance(1000);
  expect(getState().signedIn).toBe(true);
  expect(secrets.has('ostrel.tokens')).toBe(false);
  await until(ended);
  // Clearing the push token may take 2500 ms and the logout after it 4000 ms. That makes 6500 ms,
  // which leaves 500 ms for the wipe and for the 50 ms steps of `until`.
  expect(clock.now() - begun).toBeLessThan(7000);
});

test('who signs out while a deletion gets no answer is signed out all the same', async () => {
  vi.spyOn(server.network, 'http').mockReturnValue(new Promise(() => {}));
  // Caught at once, because it fails while the sign-out is still being awaited. The deletion gives
  // up after 30 seconds, looks for the account for up to 5 more and throws its first error;
  // `signOut` then leaves by itself.
  const deletion = deleteAccount('ann').catch((error: Error) => error.message);
  await until(signOut());
  expect(getState()).toMatchObject({ signedIn: false, notice: null });
  expect(await deletion).toBe('The server did not answer in time.');
});

test('a deletion during a sign-out doesn’t pretend to have deleted anything', async () => {
  const asked = vi.spyOn(server.network, 'http');
  const ended = signOut();
  // The deletion joins the sign-out under way, so its own step never runs and `isAsked` stays
  // false. That makes it throw although the leaving itself succeeded.
  await expect(until(deleteAccount('ann'))).rejects.toThrow('Sign in again to delete your account.');
  await ended;
  expect(asked.mock.calls.map(([url]) => url).join()).not.toContain('/v1/me');
  expect(getState()).toMatchObject({ signedIn: false, notice: null });
});

test('a refused deletion changes nothing', async () => {
  // Taken before the spy replaces it; calling `server.network.http` inside the mock would call the
  // mock again.
  const { http } = server.network;
  vi.spyOn(server.network, 'http').mockImplementation(async (url, init) => {
    if (init?.method === 'DELETE')
      return new Response('{"error":{"message":"Wrong code."}}', { status: 400 });
    return http(url, init);
  });
  await expect(until(deleteAccount('ann', { code: '1' }))).rejects.toThrow('Wrong code.');
  await clock.advance(1000);
  expect(getState()).toMatchObject({ signedIn: true, live: 'open', user: { id: 'ann' } });
});

test.each([
  ['at once', 0],
  ['once it is reached again', 60_000],
])('an account whose deletion got no answer is said to be gone, %s', async (_case, silentMs) => {
  const { http } = server.network;
  const back = clock.now() + silentMs;
  vi.spyOn(server.network, 'http').mockImplementation(async (url, init) => {
    // The account is gone on the server, but the request still ends in the throw, so the phone
    // can't know. With 0 ms, the look at the account right after is refused and settles it. With
    // 60,000 ms that look fails too: the deletion rejects, yet `deletionAsked` stays set, and the
    // refusal after the silence still counts as a deletion.
    if (init?.method === 'DELETE' && url.endsWith('/me')) server.revoke('ann');
    else if (clock.now() >= back) return http(url, init);
    throw new TypeError('connection lost');
  });
  writeDraft('chat', 'Not done yet');
  const deletion = until(deleteAccount('ann'));
  if (silentMs) await expect(deletion).rejects.toThrow('connection lost');
  else await deletion;
  await clock.advance(200_000);
  expect(getState()).toMatchObject({ signedIn: false, notice: 'deleted' });
  expect([...texts]).toEqual([]);
});

test('who is signed out after a deletion that never arrived isn’t told that their account is gone', async () => {
  vi.spyOn(server.network, 'http').mockRejectedValue(new TypeError('connection lost'));
  await expect(until(deleteAccount('ann'))).rejects.toThrow('connection lost');
  vi.restoreAllMocks();
  // Reading the account with success shows that the deletion never took effect. Without this step,
  // the mark left by the unanswered request would turn the later refusal into the notice
  // 'deleted', as in the test above.
  await until(refreshMe());
  server.revoke('ann');
  await until(refreshConnections());
  expect(getState()).toMatchObject({ signedIn: false, notice: 'signed_out' });
});

test.each([
  ['a load', refreshConnections],
  ['the deletion of the account', () => deleteAccount('ann').catch(() => {})],
])('a sign-in that the server no longer knows ends with a notice, found by %s', async (_case, ask) => {
  server.revoke('ann');
  await until(ask());
  expect(getState()).toMatchObject({ signedIn: false, notice: 'signed_out', user: null });
});

test.each([
  ['a message', () => writeDraft('chat', 'Not done yet')],
  ['what came back to a chat', () => setPrefill('chat', { text: 'Not sent yet', files: [] })],
  ['a form', () => writeAt('a new event', 'Dinner with Anna', '')],
  [
    'what was created offline',
    () => keep({ key: 'k', of: 'todos', name: 'new', id: 'a', wish: {}, from: null, wasTried: false }),
  ],
])('who loses %s with the sign-in is told', async (_case, write) => {
  void write();
  server.revoke('ann');
  await until(refreshConnections());
  await clock.advance(1000);
  // The wipe took words that were never sent, so this notice stands in place of 'signed_out'.
  expect(getState().notice).toBe('words_lost');
  expect([...texts]).toEqual([]);
});

test.each([
  ['ann', { draft: 'Not done yet', waiting: [{ text: 'Not sent yet', state: 'queued' }] }],
  ['bob', { draft: '', waiting: [] }],
])(
  'two lost answers to renewals cost the sign-in; when %s signs in next, there is %o',
  async (next, found) => {
    const { http } = server.network;
    const losing = vi.spyOn(server.network, 'http').mockImplementation(async (url, init) => {
      // The server handles the renewal first and only its good answer is dropped, so it has moved
      // on while the phone still holds the old tokens.
      const answer = await http(url, init);
      if (url.endsWith('/refresh') && answer.ok) throw new TypeError('connection lost');
      // The message is on its way when the sign-in ends.
      return url.endsWith('/chat/stream') ? noAnswer({ init } as Call) : answer;
    });
    await clock.advance(200_000);
    writeDraft('chat', 'Not done yet');
    await until(outbox.enqueue(newEntry({ id: next, sessionId: 'chat', text: 'Not sent yet' })));
    // Not awaited, since the stream never answers: the sign-in ends with the message in mid-air,
    // and ann must find it queued again.
    const sending = flushNow();
    while (getState().signedIn) await clock.advance(1000);
    await until(sending);
    expect(getState()).toMatchObject({ notice: 'signed_out', user: null, sessions: [] });
    losing.mockRestore();

    await until(ostrel.login(next, 'password'));
    expect({ draft: await until(readDraft('chat')), waiting: outbox.all() }).toMatchObject(found);
    // Leaving by choice wipes the words, even ann's. It also keeps bob from staying signed in,
    // which the hook would accept for the next test.
    await until(signOut());
    expect([...texts]).toEqual([]);
  },
);

test.each([
  [
    'is refused',
    () => {
      server.revoke('ann');
      return refreshConnections();
    },
  ],
  [
    'signs out without signal',
    () => {
      vi.spyOn(server.network, 'http').mockReturnValue(new Promise(() => {}));
      return signOut();
    },
  ],
])(
  'a tab that %s and finds another account signed in joins it, and wipes nothing of it',
  async (_case, end) => {
    vi.mocked(reloadApp).mockClear();
    const kept = {
      'ostrel.tokens': '{"deviceId":"of bob"}',
      'ostrel.drafts.v1': '{"chat":{"text":"Hi","at":1}}',
    };
    // Written straight to the storage, past the running client, as another tab would do.
    // `wipeAllLocalData` must then stop after the session step, because `ostrel.replaced` tells it
    // that the rest belongs to bob.
    secrets.set('ostrel.tokens', kept['ostrel.tokens']);
    texts.set('ostrel.drafts.v1', kept['ostrel.drafts.v1']);
    await until(end());
    await clock.advance(60_000);
    expect(reloadApp).toHaveBeenCalled();
    expect(Object.fromEntries([...secrets, ...texts])).toMatchObject(kept);
    vi.restoreAllMocks();
  },
);

test('the note of who left something behind stays, though it is stored in the middle of the wipe', async () => {
  const left = ['ostrel.outbox.v1', 'ostrel.deeds.v1'];
  for (const key of left) texts.set(key, '{}');
  vi.spyOn(keyValueStore, 'keys').mockImplementationOnce(async () => {
    // The keys are listed before the owner's note is stored, so the wipe gets a list that lacks
    // it. `WRITTEN` would spare the note as it does the other two: `owner` is among its names,
    // like `outbox` and `deeds`.
    const found = [...texts.keys()];
    texts.set('ostrel.owner.v1', '"ann"');
    return found;
  });
  await until(wipeStoredData(true));
  expect([...texts.keys()]).toEqual(expect.arrayContaining([...left, 'ostrel.owner.v1']));
});

test.each([
  [
    'the assistant’s own service',
    '/u/',
    () => Response.json({ error: { code: 'unauthorized' } }, { status: 401 }),
  ],
  [
    'a page on the way',
    '',
    () => new Response('Sign in', { status: 401, headers: { 'content-type': 'text/html' } }),
  ],
])('a token that only %s refuses costs nobody their sign-in', async (_case, path, refuse) => {
  const { http } = server.network;
  vi.spyOn(server.network, 'http').mockImplementation(async (url, init) =>
    url.includes(path) ? refuse() : http(url, init),
  );
  await until(Promise.all([refreshNodeApprovals(), refreshSessions(), refreshConnections()]));
  // A 401 from elsewhere counts as a failed load: it leaves a message under `failures`, and the
  // account stays.
  expect(getState()).toMatchObject({ signedIn: true, failures: { nodeApprovals: expect.any(String) } });
});
