// An account ends at any moment, in every way, whatever answer, timer or write is under way, and the next user signs in
// at once. Nothing of the first may be left anywhere, and nothing of the second may be touched. A failure names its
// seed; `SEED=123 npx vitest run sign-out` lives that run again.

import '#/state/testing/mock-phone';
import { newId } from '@ruvo/client/transcript/new-id';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { getState } from '#/state/account/account-store';
import { getApprovalLog, recordApproval } from '#/state/account/approval-log';
import { newestWins } from '#/state/account/newest-wins';
import { askPhoneApproval } from '#/state/account/phone-approvals';
import { saveSettings } from '#/state/account/save-settings';
import { deleteChat, renameChat } from '#/state/chats/chat-list';
import { markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { readDraft, writeDraft } from '#/state/outbox/drafts';
import { outbox } from '#/state/outbox/outbox';
import { newEntry } from '#/state/outbox/outbox-rules';
import { onFirstLoad, onSignOut } from '#/state/registries';
import { cacheStore } from '#/state/storage/local-stores';
import { AccountServer } from '#/state/testing/account-server';
import { liveOn, secrets, storage, texts, wrongClock } from '#/state/testing/phone';
import { watchSignIn } from './account-end';
import { refreshAll, refreshConnections } from './account-loads';
import { afterSignIn } from './boot';
import { flushNow } from './outbox-flusher';
import { deleteAccount, signOut } from './sign-out';

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 500 }, (_, i) => i + 1);

watchSignIn();
storage.refusals = 0.1;

// A feature as they all are: it loads something, shows it and keeps it.
const notes = createStore(() => ({ text: '' }));
onFirstLoad(
  newestWins(async (signal) => {
    const text = JSON.stringify(await ostrel.request('api', '/v1/notes').catch(() => null));
    if (signal.aborted) return;
    notes.setState({ text });
    await cacheStore.set('ruvo.notes.v1', text);
  }),
);
onSignOut(() => notes.setState(notes.getInitialState()));

function beginChat(user: string) {
  markOnline();
  const opening = { id: newId(user), approvalMode: 'manual' } as const;
  void outbox.enqueue(newEntry({ id: newId(user), sessionId: null, opening, text: user }));
  return flushNow();
}

const FIRST = 'ANN';
const NEXT = 'BOB';

/** Everything that a screen could show or another start could find. */
const everything = () =>
  JSON.stringify(
    [getState(), notes.getState(), outbox.all(), getApprovalLog(), ostrel.user, texts, secrets],
    (_key, value) => (value instanceof Map || value instanceof Set ? [...value] : value),
  );

/** What people do, and what happens by itself. None of it is waited for. */
const ACTS: ((user: string) => unknown)[] = [
  () => refreshAll(),
  () => refreshConnections(),
  (user) => writeDraft('new', `draft of ${user}`),
  (user) => outbox.enqueue(newEntry({ id: newId(user), sessionId: `chat-${user}`, text: user })),
  beginChat,
  () => flushNow(),
  (user) => renameChat(`chat-${user}`, `renamed by ${user}`),
  (user) => deleteChat(`chat-${user}`),
  (user) => saveSettings({ currency: user }),
  () => {
    wrongClock.by = wrongClock.by === 0 ? -5 * 3_600_000 : 0;
  },
  (user) =>
    recordApproval(
      { runId: user, requestId: null, command: user, description: user },
      'once',
      `chat-${user}`,
    ),
  (user) =>
    askPhoneApproval({
      callId: user,
      tool: 'phone.url.open',
      tier: 'outward',
      summary: user,
      preview: user,
      args: {},
      biometric: false,
      deadline: Number.POSITIVE_INFINITY,
    }),
];

let server: AccountServer;

/** What a failed life still waits for ends by its own clock alone, and would hold up the next test for good. */
afterEach(async () => {
  server.network.unlucky = false;
  void signOut();
  await server.network.clock.advance(600_000);
});

function begin(seed: number) {
  server = new AccountServer(seed, [FIRST, NEXT]);
  const { network } = server;
  liveOn(network);
  wrongClock.by = 0;
  vi.stubGlobal('WebSocket', server.Socket);
  vi.spyOn(Math, 'random').mockImplementation(network.random);

  /** Lets time pass until the work is done. */
  const during = async (work: Promise<unknown>) => {
    let done = false;
    void work.then(() => {
      done = true;
    });
    while (!done) await network.clock.advance(network.between(1, 1500));
  };
  const signIn = async (user: string): Promise<void> => {
    await ostrel.login(user, 'password').catch(() => signIn(user));
    afterSignIn();
  };
  const use = async (user: string) => {
    for (let act = 0; act < 8; act++) {
      void Promise.resolve(network.pick(ACTS as [(typeof ACTS)[0]])(user)).catch(() => {});
      await network.clock.advance(network.pick([0, 10, 200, network.between(0, 5000)]));
      if (user === NEXT) expect(everything(), `seed ${seed}`).not.toContain(FIRST);
    }
  };
  return { network, during, signIn, use };
}

async function live(seed: number) {
  const { network, during, signIn, use } = begin(seed);
  const lose = async () => {
    server.revoke(FIRST);
    while (getState().signedIn) {
      void refreshAll();
      await network.clock.advance(1000);
    }
  };

  await during(signIn(FIRST));
  await use(FIRST);
  void beginChat(FIRST);
  await during(
    network
      .pick([signOut, lose, () => deleteAccount(FIRST).catch(signOut)])()
      .then(() => signIn(NEXT)),
  );
  expect(everything(), `seed ${seed}`).not.toContain(FIRST);
  writeDraft('kept', `draft of ${NEXT}`);
  await use(NEXT);

  network.unlucky = false;
  // With it the storage takes whatever it refused before.
  writeDraft('last', `draft of ${NEXT}`);
  // A renewal whose answer got lost holds up every load until it is given up.
  await network.clock.advance(30_000);
  await during(ostrel.refresh().catch(() => {}));
  await during(refreshAll());
  expect(everything(), `seed ${seed}`).not.toContain(FIRST);
  if (server.cutOff.has(NEXT)) return network.clock.advance(600_000);
  expect(getState(), `seed ${seed}`).toMatchObject({ signedIn: true, user: { id: NEXT } });
  expect(secrets.get('ostrel.tokens'), `seed ${seed}`).toContain(ostrel.tokens?.refreshToken);
  expect(texts.get('ostrel.drafts.v1'), `seed ${seed}`).toContain('"kept"');

  expect(server.mixedUp, `seed ${seed}`).toEqual([]);

  const chats = () => getState().sessions.map(({ id }) => id);
  const known = chats();
  server.halfDown = true;
  await during(refreshAll());
  // One that can't be deleted may have come back.
  expect(chats(), `seed ${seed}`).toEqual(expect.arrayContaining(known));

  await during(signOut());
  await network.clock.advance(600_000);
  expect([...texts], `seed ${seed}`).toEqual([]);
}

test('nothing of an account outlives it, and the next one is untouched', async () => {
  for (const seed of SEEDS) await live(seed);
});

async function loseSignIn(seed: number) {
  const { network, during, signIn, use } = begin(seed);
  await during(signIn(FIRST));
  await use(FIRST);
  writeDraft('kept', `draft of ${FIRST}`);
  void outbox.enqueue(newEntry({ id: 'kept', sessionId: 'nowhere', text: 'not sent' }));

  // Neither arrives from now on: messages at the server, nor the answers to renewals here.
  const { http } = network;
  const losing = vi.spyOn(network, 'http').mockImplementation(async (url, init) => {
    if (url.endsWith('/chat/stream')) throw new TypeError('connection lost');
    const answer = await http(url, init);
    if (url.endsWith('/refresh') && answer.ok) throw new TypeError('connection lost');
    return answer;
  });
  while (getState().signedIn) await network.clock.advance(5000);
  losing.mockRestore();

  await during(signIn(FIRST));
  await during(readDraft('kept'));
  expect(await readDraft('kept'), `seed ${seed}`).toBe(`draft of ${FIRST}`);
  network.unlucky = false;
  await network.clock.advance(120_000);
  markOnline();
  await during(flushNow());
  expect(outbox.all(), `seed ${seed}`).toEqual([]);
  await during(signOut());
  await network.clock.advance(600_000);
}

test('what somebody wrote outlives a sign-in that was lost for nothing', async () => {
  for (const seed of SEEDS.slice(0, 40)) await loseSignIn(seed);
});
