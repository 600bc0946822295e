// The client against the service, over real HTTP, streams and sockets.

import { randomBytes } from 'node:crypto';
import { type ChatEvent, eventRunId } from '@ruvo/client/chats/chat-events';
import { followCursor } from '@ruvo/client/chats/chat-streams';
import type { ClientSocketFactory, Fetch } from '@ruvo/client/client-options';
import type { Clock } from '@ruvo/client/clock';
import { OstrelClient } from '@ruvo/client/ostrel-client';
import { deviceKeyFromSeed } from '@ruvo/client/sign-in/device-key';
import { memoryStore } from '@ruvo/client/sign-in/memory-store';
import { applyEvent } from '@ruvo/client/transcript/apply-event';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import { withWhole } from '@ruvo/client/transcript/tool-outcomes';
import type { ToolResult } from '@ruvo/client/transcript/tool-results';
import type { Turn } from '@ruvo/client/transcript/turns';
import { cardText } from '@ruvo/protocol/live-cards/card-text';
import { coerceValues, mergeValues } from '@ruvo/protocol/live-cards/card-values';
import { foldCards } from '@ruvo/protocol/live-cards/fold-cards';
import { formErrors } from '@ruvo/protocol/live-cards/form-errors';
import { uiActionText } from '@ruvo/protocol/live-cards/ui-action';
import { validateCard } from '@ruvo/protocol/live-cards/validate-card';
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { type Control, controlOf } from './control-client';
import { SCENES } from './scenes/scenes';
import { SEEDED } from './seed';
import { startLocalService } from './start';

vi.setConfig({ testTimeout: 20_000 });
/**
 * Asks every 10 ms and gives up after 15 s, which is less than the 20 s a test may take, so a
 * condition that stays false is reported by the wait that missed it.
 */
const until = (check: () => unknown) => vi.waitUntil(check, { timeout: 15_000, interval: 10 });

/**
 * All tests share this one service, so whatever a test changes in it lasts until the next reset.
 */
let service: Awaited<ReturnType<typeof startLocalService>>;
let control: Control;

beforeAll(async () => {
  // Port 0 lets the system choose a free port, so the address is known only once the service has
  // started.
  service = await startLocalService({ port: 0, quiet: true });
  control = controlOf(service.url);
});
// Runs before each test because tests slow the service down and plant faults. Those that must
// catch a run halfway lower the speed again themselves.
beforeEach(async () => {
  await control.reset();
  await control.speed(1000);
});
afterAll(() => service.close());

const HURRY = 20;
/** Waits take a twentieth of their time. Each client begins anew: the service refuses a clock that is far ahead. */
function hurriedClock(): Clock {
  // Real time passes 20 times as fast from here on: three real seconds after the start, now()
  // stands 60 s after it and so 57 s ahead of the true time. One clock for all tests would drift
  // further with each of them.
  const began = Date.now();
  const elapsed = () => (Date.now() - began) * HURRY;
  return {
    now: () => began + elapsed(),
    elapsed,
    // A wait of 1000 ms fires after 50 real ms, in step with elapsed(). The returned function
    // cancels it.
    after(ms, run) {
      const timer = setTimeout(run, ms / HURRY);
      return () => clearTimeout(timer);
    },
  };
}

/**
 * Each client gets a random device key and a store of its own, so no two share a sign-in unless a
 * test hands the same key to both.
 */
function newClient(key = deviceKeyFromSeed(randomBytes(32))) {
  const requests: string[] = [];
  const http: Fetch = (url, init) => {
    // Noted before the request goes out, so requests that fail count too. Only method and path are
    // kept, without the query, which lets tests match on how an entry starts or ends.
    requests.push(`${init?.method ?? 'GET'} ${new URL(url).pathname}`);
    return fetch(url, init);
  };
  const client = new OstrelClient({
    apiUrl: service.url,
    edgeUrl: service.url,
    store: memoryStore(),
    deviceKey: async () => key,
    device: { name: 'Test phone', platform: 'android' },
    fetch: http,
    WebSocketImpl: WebSocket as unknown as ClientSocketFactory,
    clock: hurriedClock(),
    peerHost: {},
  });
  return { client, requests };
}

/**
 * The list of requests already holds those of the login, so tests filter it instead of counting
 * all entries.
 */
async function signedInClient() {
  const { client, requests } = newClient();
  await client.login(SEEDED.email, SEEDED.password);
  return { client, requests };
}

describe('signing in', () => {
  // Plays the browser. The redirect is not followed, because the one-time code is in the address
  // it points to and would be gone once fetch had moved on.
  const exchangeAt = async (url: string) => {
    const page = await fetch(url, { redirect: 'manual' });
    return new URL(page.headers.get('location') ?? '').searchParams.get('exchange') ?? '';
  };
  // The keys are the names of the tests, and each function must leave its client signed in. A new
  // way to sign in needs only an entry here.
  const forms: Record<string, (client: OstrelClient) => Promise<unknown>> = {
    password: (client) => client.login(SEEDED.email, SEEDED.password),
    'new account': (client) => client.signup('kim@example.com', 'long enough', 'Kim'),
    'e-mailed code': async (client) => {
      // The code comes back with the answer to magicStart, so no mailbox is needed.
      const { devCode = '' } = await client.magicStart('lee@example.com');
      await client.magicVerify('lee@example.com', devCode, 'Lee');
    },
    'forgotten password': async (client) => {
      const { devCode = '' } = await client.magicStart(SEEDED.email);
      await client.resetPassword(SEEDED.email, devCode, 'a new password');
    },
    Google: async (client) => {
      const { url } = await client.oauthStart('google');
      await client.oauthExchange(await exchangeAt(url));
    },
    'single sign-on': async (client) => {
      // Three steps that build on each other: the e-mail address leads to a start address, that
      // one to the page to open, and the page redirects with the code to exchange.
      const { startUrl } = await client.ssoDiscover('ada@company.example');
      const page = await client.ssoStartUrl('company', 'ada@company.example', startUrl);
      await client.oauthExchange(await exchangeAt(page));
    },
  };

  it.each(Object.keys(forms))('by %s', async (form) => {
    const { client } = newClient();
    await forms[form]?.(client);
    // Asks the service who is signed in and compares this with what the client believes, so a
    // token for another user would show.
    expect((await client.me()).user).toMatchObject({ id: client.user?.id });
  });

  it('renews a token once for everybody who needs it', async () => {
    const { client, requests } = await signedInClient();
    await control.expireTokens();
    // All three calls start with the same expired token. Exactly one refresh means that they
    // waited for one renewal; three separate ones would make the count 3.
    await Promise.all([client.me(), client.sessions(), client.devices()]);
    expect(requests.filter((request) => request.endsWith('/refresh'))).toHaveLength(1);
  });

  it('ends when a renewal is not signed with the device key', async () => {
    const { publicKey } = deviceKeyFromSeed(randomBytes(32));
    // The private half of one key pair goes with the public half of another, so signatures do not
    // fit the public key. Login still works; it is the renewal, forced by the expired tokens, that
    // fails.
    const { client } = newClient({ ...deviceKeyFromSeed(randomBytes(32)), publicKey });
    await client.login(SEEDED.email, SEEDED.password);
    await control.expireTokens();
    await expect(client.me()).rejects.toMatchObject({ status: 401 });
    // The client must also forget its sign-in, not just pass on the 401.
    expect(client.signedIn).toBe(false);
  });
});

/**
 * The three ways in which a run can end. Helpers stop listening on these, so a further kind of end
 * would leave them waiting.
 */
const isEnd = ({ type }: ChatEvent) => /^run\.(completed|failed|cancelled)$/.test(type);
/**
 * The number that the service gave the event within its chat. It serves as the cursor from which a
 * stream can be taken up again.
 */
const numberOf = ({ raw }: ChatEvent) => (raw as { seq: number }).seq;
/**
 * Events without a delta count as empty text, so all kinds of events may be passed in.
 */
const textOf = (events: ChatEvent[]) => events.map(({ delta = '' }) => delta).join('');

/** Follows a chat until a run ends. */
async function follow(client: OstrelClient, id: string, after: number, watchRun?: string) {
  const events: ChatEvent[] = [];
  const ended = new AbortController();
  const onEvent = (event: ChatEvent) => {
    // Added before the check, so the ending event is the last of those returned. The abort is what
    // makes attach finish, since it otherwise goes on listening after a run.
    events.push(event);
    if (isEnd(event)) ended.abort();
  };
  await client.attach(id, onEvent, { after, watchRun, signal: ended.signal });
  return events;
}

/** What both roads to a turn must agree on. */
const comparable = ({ text, status, thinking, error, steps }: Partial<Turn> = {}) => ({
  text,
  status,
  thinking,
  error,
  steps: steps?.map(({ name, args, status, result, textOffset }) => ({
    name,
    args,
    status,
    result,
    textOffset,
  })),
});

describe('runs', () => {
  it.each(['torn', 'closed', 'interrupted'] as const)(
    'come whole when their streams end early (%s)',
    async (how) => {
      const { client } = await signedInClient();
      // Moves the first cut through 13 places, 0 to 12, each in a chat of its own. The cut of the
      // later stream cycles through 0 to 3: where after is 6, it is 6 % 4 = 2.
      for (let after = 0; after < 13; after++) {
        const { id } = await client.createSession();
        // The first stream is torn in each case; only the stream that takes over from it ends in
        // the way under test, up to three times in a row.
        await control.fault({ kind: 'cut', on: '/chat/stream', after, how: 'torn' });
        await control.fault({ kind: 'cut', on: `${id}/stream`, after: after % 4, how, times: 3 });
        const events: ChatEvent[] = [];
        // A torn stream may make chat reject. That is expected here, and the events that came
        // before it are kept.
        await client.chat(id, 'Hello there', (event) => events.push(event)).catch(() => {});
        const last = events.at(-1);
        // Goes on behind the last event that arrived, or from 0 when none did. If the run's end
        // has already come, following would wait for an end that is past.
        if (!last || !isEnd(last)) events.push(...(await follow(client, id, last ? numberOf(last) : 0)));
        // Cuts that were not used up would otherwise still be waiting during the next requests.
        await control.clearFaults();

        // The numbers must be exactly 1, 2, 3 and so on: a lost event gives 1, 2, 4 and a repeated
        // one 1, 2, 2, and both fail.
        expect(events.map(numberOf)).toEqual(events.map((_, index) => index + 1));
        // The user's message comes first and the reply second. The pieces of text put together
        // must give the stored reply.
        const [, reply] = await client.messages(id);
        expect(textOf(events)).toBe(reply?.content);
      }
    },
  );

  // Takes its cases from the scenes themselves, so a new scene is tested without a change here.
  it.each([...SCENES.map(({ cue }) => cue), 'help', 'hello'])(
    'are stored as they streamed: %s',
    async (cue) => {
      const { client } = await signedInClient();
      const { id } = await client.createSession();
      // Some scenes stop to ask for something, and their run would not end without an answer.
      // Approvals are granted once, and a question from a team of helpers gets a fixed reply.
      const answer = async ({ approval, type, raw }: ChatEvent) => {
        if (approval) await client.answerApproval(approval.runId, 'once', approval.requestId);
        const { swarm_run_id, message } = recordOf(raw);
        const { kind, id: question } = recordOf(message);
        if (type === 'swarm.message' && kind === 'question') {
          await client.swarm.answer(String(swarm_run_id), Number(question), 'smart');
        }
      };
      let live = assistantTurn();
      await client.chat(id, cue, (event) => {
        // Not awaited: the run continues only after the answer, while the events must go on being
        // folded into the live turn in their order.
        void answer(event);
        live = applyEvent(live, event);
      });
      const { messages, runs } = await client.history(id);
      const stored = messagesToTurns(messages, runs).at(-1) ?? assistantTurn();
      const outputs = new Map<string, ToolResult>();
      // History may hold only part of a long tool result. The whole is fetched by its message's id
      // and put in its place, because the live turn has seen all of it.
      for (const { result } of stored.steps) {
        if (result?.partial) outputs.set(result.partial.messageId, await client.toolOutput(result.partial));
      }
      const steps = withWhole(stored.steps, ({ messageId }) => outputs.get(messageId));
      // Both roads must give the same turn: events folded one by one, and messages read back from
      // the history. Only the fields in comparable count.
      expect(comparable({ ...stored, steps })).toEqual(comparable(live));
    },
  );

  it('are stored as far as they came when the user stops them', async () => {
    const { client } = await signedInClient();
    const { id } = await client.createSession();
    // Slow enough for the stop to reach the run while it is still going.
    await control.speed(5);
    let live = assistantTurn();
    await client.chat(id, 'Show me your tool steps', (event) => {
      live = applyEvent(live, event);
      // The run's id is read from the event itself, since chat does not return before the run has
      // ended.
      if (event.name === 'terminal') void client.stopRun(eventRunId(event.raw) ?? '');
    });
    const { messages, runs } = await client.history(id);
    expect(live.status).toBe('stopped');
    // What was streamed up to the stop must also be what was stored, neither more nor less.
    expect(comparable(messagesToTurns(messages, runs).at(-1))).toEqual(comparable(live));
  });

  it('can be resumed when the instance went away under them', async () => {
    const { client } = await signedInClient();
    const { id } = await client.createSession();
    // At this speed the long answer is still being written when the next lines interrupt it.
    await control.speed(1);
    await control.startRun(id, 'A long answer, please');
    await control.endRun(id, 'interrupted');
    expect(await client.sessionState(id)).toMatchObject({ activeRunId: null, interrupted: true });
    // Read before resuming, so that follow starts behind the interrupted part and the end that it
    // finds belongs to the resumed run.
    const { lastSeq = 0 } = await client.sessionState(id);
    await client.resumeSession(id);
    expect((await follow(client, id, lastSeq)).at(-1)?.type).toBe('run.completed');
  });

  it('are followed from another device, from their first event to their last', async () => {
    const { client } = await signedInClient();
    const { id } = await client.createSession();
    await control.speed(20);
    const { runId } = await control.startRun(id, 'Use your tool steps');
    // Waits until more than ten events are out, so that the second device joins in the middle of
    // the run.
    await until(async () => ((await client.sessionState(id)).lastSeq ?? 0) > 10);
    // The cursor is worked out from the chat's state and the run's id. Starting at lastSeq instead
    // would miss run.started, which the next line expects first.
    const events = await follow(client, id, followCursor(await client.sessionState(id), runId), runId);
    expect(events.at(0)?.type).toBe('run.started');
    expect(events.at(-1)?.type).toBe('run.completed');
  });

  it('are reported lost when nobody knows them any more', async () => {
    const { client } = await signedInClient();
    const { id } = await client.createSession();
    await control.speed(1);
    const { runId } = await control.startRun(id, 'Give me a long answer');
    // Started without await, because the run has to vanish while somebody follows it. The result
    // is awaited after that.
    const following = follow(client, id, 0, runId);
    await control.endRun(id, 'lost');
    expect((await following).at(-1)).toMatchObject({ type: 'run.failed', raw: { code: 'run_lost' } });
  });
});

describe('the socket', () => {
  it('is dialled again after every kind of end, and gaps are found', async () => {
    const { client } = await signedInClient();
    // One entry for each reconnect report, holding how long the connection was down.
    const gaps: number[] = [];
    const connection = client.connect({ onReconnect: ({ downMs }) => gaps.push(downMs) });
    await until(() => client.events.connected);
    // Tries each close code that the protocol defines, and 1011, WebSocket's standard code for an
    // internal error.
    for (const code of [...Object.values(EDGE_CLOSE), 1011]) {
      // Emptied before each close, so the wait below cannot be satisfied by the reconnect before.
      // Exactly one report per close is expected.
      gaps.length = 0;
      await control.closeSockets(code);
      await until(() => gaps.length > 0);
      expect(gaps, `after ${code}`).toEqual([expect.any(Number)]);
    }

    gaps.length = 0;
    await control.pushEvent('run_done', {});
    // Two events are left out between two that arrive. The socket stays up, so the client can tell
    // only from the jump in numbering, and it reports a gap with a downtime of 0.
    await control.skipEvents(2);
    await control.pushEvent('run_done', {});
    await until(() => gaps.length > 0);
    expect(gaps).toEqual([0]);
    connection.close();
  });
});

describe('live cards', () => {
  it('take presses until they are settled, and change under whoever fills them in', async () => {
    const { client } = await signedInClient();
    const { id } = await client.createSession();
    // Reads the card anew from history each time, folding all tool steps of the chat into its
    // present state. The chat must hold a card already.
    const card = async () => {
      const { messages } = await client.history(id);
      const cards = foldCards(messagesToTurns(messages).flatMap(({ steps }) => steps));
      return [...cards.values()][0]!;
    };
    // Does what a screen does for a press: takes the current version, puts the edits over the
    // card's values, checks the form, converts the values and sends the press as a message. The
    // press names the version, so it must be built from a fresh card.
    const press = async (edits: [string, unknown][]) => {
      const { cardId: card_id, version, spec } = await card();
      const filled = mergeValues(spec, new Map(edits));
      expect([...formErrors(spec, filled)]).toEqual([]);
      const values = coerceValues(spec, filled);
      const text = uiActionText({ card_id, version, action_id: 'book', label: 'Book', values });
      await client.chat(id, text, () => {});
    };

    await client.chat(id, 'Please book a table', () => {});
    const shown = await card();
    expect(validateCard(shown.spec)).toEqual([]);
    // A message that is not a press changes the card too: same card id, but version 2.
    await client.chat(id, 'The kitchen closes early', () => {});
    expect(await card()).toMatchObject({ cardId: shown.cardId, version: 2 });
    await press([
      ['name', 'Ann'],
      ['guests', '6'],
      ['time', '19:30'],
    ]);
    // The first press, for 19:30, is answered with version 3 and a warning instead of a booking,
    // and the form stays open.
    const refused = await card();
    expect(refused).toMatchObject({ version: 3, spec: { tone: 'warning' } });
    expect(validateCard(refused.spec)).toEqual([]);
    expect(cardText(refused.spec).text).toContain('- Name: Ann');
    // Only the time is given, yet the form must pass its check: name and guests come from the
    // card, which has kept what was typed before.
    await press([['time', '18:00']]);
    expect(await card()).toMatchObject({ version: 4, spec: { done: true, state: 'Booked' } });
  });
});

describe('files', () => {
  it('arrive whole, though answers get lost and chunks are wanted again', async () => {
    const { client, requests } = await signedInClient();
    const data = new Uint8Array(randomBytes(9_000_001));
    // The fault hits the answer to an upload request, so the client cannot know whether that chunk
    // arrived and has to send or ask again.
    await control.fault({ kind: 'cut', on: 'PUT /u/ostrel-cloud/files/uploads', after: 0, how: 'torn' });
    const info = await client.uploadFile({ name: 'big.bin', size: data.length, data });
    expect(info).toMatchObject({ name: 'big.bin', size: data.length, kind: 'other', hasThumb: false });
    // More than ten PUT requests show that the file travelled in pieces.
    expect(requests.filter((request) => request.startsWith('PUT')).length).toBeGreaterThan(10);
    const stored = await (await client.fetchFile(info.id)).arrayBuffer();
    // Compares byte for byte, since a chunk stored twice or in the wrong place could still leave
    // the right size.
    expect(Buffer.from(stored).equals(data)).toBe(true);
  });

  it('are found, linked and deleted', async () => {
    const { client } = await signedInClient();
    const data = new Blob(['a,b'], { type: 'text/csv' });
    const info = await client.uploadFile({ name: 'Täglich.csv', size: 3, data }, { sessionId: 'chat' });
    // Neither word stands in the name as written: the search has to overlook the umlaut and the
    // capital, and has to find "table" by something other than the name.
    expect(await client.listFiles({ sessionId: 'chat', q: 'taglich table' })).toEqual([info]);
    // The client's type does not list path, hence the cast.
    const { path } = (await client.fileMeta(info.id)) as typeof info & { path: string };
    expect(await client.resolveFile(path)).toEqual(info);

    const link = await client.createFileLink(info.id, { expiresInDays: 1 });
    expect(await client.listFileLinks(info.id)).toEqual([link]);
    expect(await (await fetch(link.url)).text()).toBe('a,b');
    await client.revokeFileLink(link.id);
    expect((await fetch(link.url)).status).toBe(404);
    // The link revoked above does not count: ten more fit, and the one after them is refused with
    // a 409.
    for (let n = 0; n < 10; n++) await client.createFileLink(info.id);
    await expect(client.createFileLink(info.id)).rejects.toMatchObject({ status: 409 });

    await client.deleteFile(info.id);
    await expect(client.fileMeta(info.id)).rejects.toMatchObject({ status: 404 });
    // A deleted file is hidden rather than gone: restoring it brings back the same record under
    // the same id.
    await client.restoreFile(info.id);
    expect(await client.fileMeta(info.id)).toEqual(info);
  });
});
