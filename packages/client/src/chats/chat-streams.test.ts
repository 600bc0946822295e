/*
 * Drives a `SessionsDomain` through a scripted fetch and a hand-moved clock, so minutes of silence
 * pass without waiting. Each test builds its client, lets requests go out with `settle` or
 * `clock.advance`, then plays the server by sending, closing or breaking the responses it holds.
 * One group sends messages, another follows a chat across reconnects, and a simulation runs seeded
 * random network trouble against a known event list. The cursor and polling helpers are called
 * directly at the end.
 */
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { StreamStalledError } from '../calls/errors';
import type { ClientOptions } from '../client-options';
import type { KickReason } from '../streams/browser-kicks';
import { noAnswer, openResponse } from '../testing/bad-network';
import { ManualClock, settle } from '../testing/manual-clock';
import { type Call, refusal, reply, scriptedFetch } from '../testing/scripted-fetch';
import { EDGE, testOptions } from '../testing/test-client';
import type { ChatEvent } from './chat-events';
import { type AttachOptions, followCursor, type SessionState, waitRunsEnded } from './chat-streams';
import { SessionsDomain } from './sessions-domain';

/**
 * `clientWith` reads this variable when it is called, so a client has to be built inside a test to
 * get that test's clock.
 */
let clock: ManualClock;
beforeEach(() => void (clock = new ManualClock()));

type Answer = (call: Call) => Response | Promise<Response>;

/**
 * The given options are spread last and so win over the shared clock and fetch.
 */
function clientWith(answer: Answer, options: Partial<ClientOptions> = {}) {
  const { http, calls } = scriptedFetch(answer);
  return { client: new SessionsDomain(testOptions({ clock, fetch: http, ...options })), calls };
}

/**
 * The blank line at the end completes the event. `frame('new', {}, 58)` gives `event: new`, `id:
 * 58`, `data: {}`, and without a number the id line is left out.
 */
const frame = (type: string, body: object, id?: number) =>
  `event: ${type}\n${id === undefined ? '' : `id: ${id}\n`}data: ${JSON.stringify(body)}\n\n`;

describe('sending a message', () => {
  /** Sends into a chat whose reply the test writes. */
  const sending = (options = {}) => {
    const abort = new AbortController();
    const events: ChatEvent[] = [];
    // Set only when the request reaches the scripted fetch. That is why it is returned as a
    // function, and why tests settle or advance the clock before they call it.
    let server!: ReturnType<typeof openResponse>;
    const { client, calls } = clientWith((call) => {
      server = openResponse(call);
      return server.response;
    });
    const sent = client.chat('a/b', 'Hi', (event) => events.push(event), abort.signal, ['f1'], {}, options);
    // Marks a rejection as handled while a test is still moving the clock; `sent` itself still
    // rejects for the later expectation.
    sent.catch(() => {});
    return { sent, abort, events, calls, server: () => server };
  };

  test('posts it once under its key and hands over the reply', async () => {
    const { sent, events, calls, server } = sending({ idempotencyKey: 'key' });
    await settle();
    server().send(frame('assistant.delta', { delta: 'Hello' }));
    server().close();
    await sent;
    expect(events).toEqual([{ type: 'assistant.delta', raw: { delta: 'Hello' }, delta: 'Hello' }]);
    // The slash in the id has to arrive as `%2F`, or it would split the path.
    expect(calls[0]).toMatchObject({
      method: 'POST',
      url: `${EDGE}/u/api/sessions/a%2Fb/chat/stream`,
      json: { message: 'Hi', attachments: ['f1'] },
    });
    expect(calls[0]?.headers.get('idempotency-key')).toBe('key');
  });

  test('fails when an accepted reply goes quiet, comments being life enough', async () => {
    const { sent, server } = sending();
    await clock.advance(80_000);
    server().send(': still here\n\n');
    await clock.advance(80_000);
    expect(server().isOpen()).toBe(true);
    // The comment at 80 s restarted the count, so the 90 s limit is reached at 170 s. The watch
    // looks every 18 s, a fifth of the limit, and may notice as late as 188 s, which is 28 s from
    // here.
    await clock.advance(28_000);
    await expect(sent).rejects.toBeInstanceOf(StreamStalledError);
  });

  test('waits for its acceptance as long as it takes', async () => {
    const { client } = clientWith(noAnswer);
    let over = false;
    client.chat('a', 'Hi', () => {}).finally(() => void (over = true));
    // More than three times the idle limit, but the last sign of life stays at infinity until the
    // server answers, so the watch never fires.
    await clock.advance(300_000);
    expect(over).toBe(false);
  });

  test('ends without a failure when the caller aborts a quiet reply', async () => {
    const { sent, abort, server } = sending();
    await settle();
    // This comment makes the reply count as accepted. Without it the abort would reject with an
    // `AbortError`, as in the test of an early abort below.
    server().send(': here\n\n');
    await clock.advance(85_000);
    abort.abort();
    await expect(sent).resolves.toBeUndefined();
  });

  test.each([
    ['an event', frame('run.started', {}), true],
    ['a comment', ': here\n', true],
    ['the page of a hotel’s network', '<!doctype html>\n<style>\n:root {}\n</style>\n', false],
    ['nothing', '', false],
  ])('counts as arrived once the reply has brought %s', async (_, text, arrived) => {
    const onAccepted = vi.fn();
    const { sent, server } = sending({ onAccepted });
    await settle();
    expect(onAccepted).not.toHaveBeenCalled();
    // Sent twice to show that `onAccepted` is still called just once.
    if (text) server().send(text + text);
    server().close();
    // A reply that succeeds resolves to undefined; one that ends unaccepted gives the status of
    // its error, 502.
    const outcome = await sent.catch((error) => error.status);
    expect([onAccepted.mock.calls.length, outcome]).toEqual(arrived ? [1, undefined] : [0, 502]);
  });

  test('fails when it is given up before that', async () => {
    const { sent, abort } = sending();
    await settle();
    abort.abort();
    await expect(sent).rejects.toMatchObject({ name: 'AbortError' });
  });

  test('names the run that is in the way', async () => {
    const busy = { error: { code: 'run_active', message: 'Busy', run_id: 'r1' } };
    const { client } = clientWith(() => reply(busy, 409));
    await expect(client.chat('a', 'Hi', () => {})).rejects.toMatchObject({ details: { runId: 'r1' } });
  });
});

describe('following a chat', () => {
  interface FollowOptions extends AttachOptions {
    state?: () => Response | Promise<Response>;
  }

  /** Follows a chat; the test plays its connections, in the order in which they are opened. */
  const following = ({ state = () => reply({}), ...options }: FollowOptions = {}, refuse?: Answer) => {
    const abort = new AbortController();
    const events: ChatEvent[] = [];
    const connections: ReturnType<typeof openResponse>[] = [];
    const { client, calls } = clientWith((call) => {
      // State questions pass through the same fetch. They are split off first, so `connections`
      // holds streams only and its indexes match the order of opening.
      if (call.url.endsWith('/state')) return state();
      if (refuse) return refuse(call);
      const connection = openResponse(call);
      connections.push(connection);
      return connection.response;
    });
    const ended = client.attach('a', (event) => events.push(event), { signal: abort.signal, ...options });
    // Both ways of ending become a string, so a refusal never goes unhandled and tests can compare
    // it at any time.
    const outcome = ended.then(
      () => 'ended',
      (error: Error) => error.message,
    );
    const streams = () => calls.filter(({ url }) => url.includes('/stream'));
    const types = () => events.map(({ type, seq }) => (seq === undefined ? type : `${type} ${seq}`));
    return { abort, connections, outcome, streams, types };
  };

  test('resumes after the last number and drops what it has seen; what has no number is always new', async () => {
    const { connections, streams, types } = following({ after: 57 });
    await settle();
    // 57 is not above the cursor and is dropped. The last frame has no id, so its number comes
    // from the body, where the string '60' counts as 60.
    connections[0]?.send(frame('old', {}, 57) + frame('new', {}, 58) + frame('numbered', { seq: '60' }));
    connections[0]?.send(frame('null', { seq: null }) + frame('none', {}) + frame('none', {}));
    // Makes the client reconnect without any time passing and is not handed to the caller. The
    // next request carries the highest number seen, 60, although unnumbered events came after it.
    connections[0]?.send(frame('stream.interrupted', {}));
    await settle();
    expect(types()).toEqual(['new 58', 'numbered 60', 'null', 'none', 'none']);
    const asked = streams().map(({ url, headers }) => [url.split('?')[1], headers.get('last-event-id')]);
    expect(asked).toEqual([
      ['after=57', '57'],
      ['after=60', '60'],
    ]);
  });

  test.each([401, 403, 404, 405])('ends when it is refused with %i', async (status) => {
    const { outcome } = following({}, () => refusal(status, 'no'));
    expect(await outcome).toBe('Refused: no');
  });

  test('goes on after other failures, and after the end of a run until the caller aborts', async () => {
    let failures = 0;
    const { outcome, abort, streams } = following({ watchRun: 'r' }, (call) => {
      // Three refusals, then a stream that stays open: four requests in all. A fifth would mean
      // that the end of the run had caused a reconnect.
      if (failures++ < 3) return refusal(500, 'oops');
      const connection = openResponse(call);
      connection.send(frame('run.completed', { run_id: 'r' }, 1));
      return connection.response;
    });
    await clock.advance(30_000);
    expect(streams()).toHaveLength(4);
    abort.abort();
    expect(await outcome).toBe('ended');
  });

  test('tries a quiet stream anew when the phone is back online', async () => {
    let kick: (reason: KickReason) => void = () => {};
    // Stands in for the browser's signals: it keeps the callback the client registers, so the test
    // can fire it, and returns the function for unsubscribing.
    const kicks = (kicker: typeof kick) => {
      kick = kicker;
      return () => {};
    };
    const { client, calls } = clientWith((call) => openResponse(call).response, { kicks });
    client.attach('a', () => {});
    await clock.advance(2000);
    kick('online');
    await settle();
    // No run is watched, so no state question is mixed into `calls`; the second call is the
    // reopened stream.
    expect(calls).toHaveLength(2);
  });

  describe('whose run may be lost', () => {
    const gone = () => reply({ activeRunId: null });

    test.each<[what: string, state: () => Response]>([
      ['still runs', () => reply({ activeRunId: 'r' })],
      ['can not be asked for', () => refusal(500, 'oops')],
    ])('waits on while the run %s', async (_, state) => {
      const { types, connections } = following({ watchRun: 'r', state });
      // Each round of 30 s outlasts the 20 s after which the state is asked, yet no answer here
      // may open a second connection or report a loss.
      for (let minute = 0; minute < 5; minute++) {
        await clock.advance(30_000);
        connections.at(-1)?.send(': still here\n\n');
      }
      expect(connections).toHaveLength(1);
      expect(types()).toEqual([]);
    });

    test('looks once more on a fresh connection, then reports the loss', async () => {
      const { types, connections, outcome } = following({ watchRun: 'r', state: gone });
      await clock.advance(20_000);
      expect(connections).toHaveLength(2);
      // The end of another run reaches the caller but neither settles the watched run nor extends
      // the grace time: the loss still comes after exactly 1499 + 1 ms.
      connections[1]?.send(frame('run.completed', { run_id: 'another' }, 4));
      await clock.advance(1499);
      expect(types()).toEqual(['run.completed 4']);
      await clock.advance(1);
      expect(await outcome).toBe('ended');
      expect(types()).toEqual(['run.completed 4', 'run.failed']);
    });

    test.each([1000, 15_000])('notices it though no connection lasts for more than %i ms', async (ms) => {
      const { connections, types } = following({ watchRun: 'r', state: gone });
      // Neither 1 s nor 15 s gives a single connection the 20 s of silence, so the loss is found
      // only if the silence is counted across connections.
      for (let second = 0; second < 60; second += ms / 1000) {
        await clock.advance(ms);
        connections.at(-1)?.close();
      }
      expect(types()).toEqual(['run.failed']);
    });

    test('takes an answer that outlived its connection, and looks once more on a fresh one', async () => {
      let tell: (answer: Response) => void = () => {};
      const state = () => new Promise<Response>((resolve) => void (tell = resolve));
      const { connections, types } = following({ watchRun: 'r', state });
      await clock.advance(20_000);
      connections[0]?.close();
      await settle();
      tell(gone());
      // Long enough for the reconnect, but within the 1500 ms of grace, so the real end arrives in
      // time and no `run.failed` may follow.
      await clock.advance(600);
      connections[1]?.send(frame('run.completed', { run_id: 'r' }, 9));
      await clock.advance(60_000);
      expect(types()).toEqual(['run.completed 9']);
    });

    test('asks no more once nobody follows', async () => {
      let tell: (answer: Response) => void = () => {};
      let questions = 0;
      const state = () => {
        questions++;
        return new Promise<Response>((resolve) => void (tell = resolve));
      };
      const { abort, outcome } = following({ watchRun: 'r', state });
      await clock.advance(20_000);
      abort.abort();
      // The answer comes after the abort and says that the run goes on, which would otherwise lead
      // to more questions.
      tell(reply({ activeRunId: 'r' }));
      expect(await outcome).toBe('ended');
      await clock.advance(300_000);
      expect(questions).toBe(1);
    });

    test('takes a server that closes the fresh connection at its word', async () => {
      const { types, connections, outcome } = following({ watchRun: 'r', state: gone });
      await clock.advance(20_000);
      // A clean close without the run's end settles the matter: the follow ends although the clock
      // doesn't move through the grace time.
      connections[1]?.close();
      expect(await outcome).toBe('ended');
      expect(types()).toEqual(['run.failed']);
    });

    test('learns nothing from a fresh connection that breaks or takes long to come about', async () => {
      const { types, connections } = following({ watchRun: 'r', state: gone });
      await clock.advance(20_000);
      // Unlike a close, a break says nothing about the run, so the client has to try again and can
      // still hear the true end.
      connections[1]?.breaks();
      await clock.advance(1000);
      connections[2]?.send(frame('run.completed', { run_id: 'r' }, 9));
      await clock.advance(60_000);
      expect(types()).toEqual(['run.completed 9']);
    });
  });
});

describe('on a bad day', () => {
  const RUN = 'r';
  // Characters of several bytes, so that a cut can fall inside one.
  const WORDS = ['Hello ', 'größer ', '日本語 ', '🎉🎊 ', 'x'];
  const DAYS = 2000;
  const HOUR = 3_600_000;

  /**
   * A reply of some events, told over a network that refuses, keeps silent, cuts streams at any byte and repeats
   * what it has told before, in any order.
   */
  function badDay(seed: number) {
    // The client gets this same generator, so a seed replays the whole day. Adding, removing or
    // reordering a draw changes what every seed stands for.
    const random = seededRandom(seed);
    const upTo = (max: number) => Math.floor(random() * (max + 1));
    const chance = (probability: number) => random() < probability;
    const count = 1 + upTo(30);
    const start = clock.now();
    // Sorted by time, so event number n is `told[n - 1]`, while the index in the text keeps the
    // order of creation and makes each text unique.
    const told = Array.from({ length: count }, (_, index) => ({
      at: start + (index + 1) * upTo(4000),
      text: `${index}:${WORDS[upTo(WORDS.length - 1)]}`,
    })).sort((a, b) => a.at - b.at);
    const end = told.at(-1)?.at ?? start;

    const eventFrame = (seq: number) => {
      const text = told[seq - 1]?.text;
      const [type, body] = text === undefined ? ['run.completed', {}] : ['assistant.delta', { delta: text }];
      // The number travels as the frame's id in four of five cases and otherwise in the body; the
      // client has to understand both.
      const numbered = chance(0.8);
      return frame(type, { run_id: RUN, ...body, ...(!numbered && { seq }) }, numbered ? seq : undefined);
    };
    const timeOf = (seq: number) => told[seq - 1]?.at ?? end;

    /** Everything from that number on, each event when its time has come, with repetitions in between. */
    function tell(server: ReturnType<typeof openResponse>, from: number) {
      // Picks any earlier event: for number 5 it is one of 1 to 4, and number 1 has none.
      const repeat = (seq: number) => (seq > 1 && chance(0.3) ? eventFrame(1 + upTo(seq - 2)) : '');
      for (let seq = from; seq <= count + 1; seq++) {
        const text = new TextEncoder().encode(repeat(seq) + eventFrame(seq));
        const cut = upTo(text.length);
        const breaks = chance(0.1);
        // Events whose time has passed go out without delay, as after a late reconnect.
        clock.after(Math.max(0, timeOf(seq) - clock.now()), () => {
          server.send(text.subarray(0, cut));
          if (!breaks) server.send(text.subarray(cut));
          // A server closes the stream of a run that has ended only when it has told everything.
          else if (clock.now() < end && chance(0.5)) server.close();
          else server.breaks();
        });
        if (breaks) return;
        // Has no delay, so it can overtake events still waiting for their time; the client must
        // get those over its next connection.
        if (chance(0.05)) return void clock.after(0, () => server.send(frame('stream.interrupted', {})));
      }
    }

    const answer: Answer = async (call) => {
      // The first request has no `after`, and `Number(null)` is 0.
      const after = Number(new URL(call.url).searchParams.get('after'));
      await new Promise<void>((resolve) => void clock.after(upTo(3000), resolve));
      if (chance(0.1)) throw new TypeError('fetch failed');
      if (chance(0.1)) return refusal(chance(0.5) ? 500 : 503, 'busy', { 'retry-after': String(upTo(90)) });
      const running = clock.now() < end;
      if (call.url.endsWith('/state')) return reply({ activeRunId: running ? RUN : null });
      if (running && chance(0.1)) return noAnswer(call);
      const server = openResponse(call);
      // Starts up to three events too early: after 10 it begins with 8, 9, 10 or 11. While the run
      // goes on, one stream in ten stays silent; afterwards each tells, so the day can end.
      if (!running || chance(0.9)) tell(server, Math.max(1, after + 1 - upTo(3)));
      return server.response;
    };
    const expected = [...told.map(({ text }) => text), 'run.completed'];
    return { answer, random, expected };
  }

  const seeds = process.env.SEED
    ? [Number(process.env.SEED)]
    : Array.from({ length: DAYS }, (_, seed) => seed);

  test('a reply arrives complete, in order and once (SEED=n repeats one day)', async () => {
    for (const seed of seeds) {
      const { answer, random, expected } = badDay(seed);
      const { client } = clientWith(answer, { random });
      const abort = new AbortController();
      const heard: string[] = [];
      const follow = client.attach(
        'a',
        ({ type, delta }) => {
          heard.push(delta ?? type);
          // Any other type ends the day, also a false `run.failed`, which then shows up in the
          // comparison.
          if (type !== 'assistant.delta') abort.abort();
        },
        { signal: abort.signal, watchRun: RUN },
      );
      await clock.advance(HOUR);
      // Compared before `follow` is awaited: a client that never heard the end fails here with its
      // seed instead of hanging.
      expect(heard, `seed ${seed}`).toEqual(expected);
      await follow;
    }
  });
});

// A `runStartSeq` of null and a missing one differ: null falls back to the latest number, 75, a
// missing one to 0.
test.each<[what: string, state: SessionState | null, after: number]>([
  ['the run from its first event', { activeRunId: 'r', runStartSeq: 41, lastSeq: 75 }, 40],
  ['what comes next when its begin is unknown', { activeRunId: 'r', runStartSeq: null, lastSeq: 75 }, 75],
  ['everything when the server does not tell', { activeRunId: 'r', lastSeq: 75 }, 0],
  ['everything when another run is active', { activeRunId: 'x', runStartSeq: 41 }, 0],
  ['everything without a state', null, 0],
])('a follow begins with %s', (_, state, after) => expect(followCursor(state, 'r')).toBe(after));

describe('waiting for stopped runs', () => {
  const wait = async () => {};

  test('asks until none of them is active, for ten seconds at most', async () => {
    const active = ['r', 'r', 'other'];
    // `new Set('r')` holds the string's single character. The third answer, 'other', is not in it
    // and ends the polling.
    expect(await waitRunsEnded(async () => active.shift(), new Set('r'), undefined, undefined, wait)).toBe(3);
    // Waits from 0 to 10,000 ms in steps of 250, both ends included, make 41 questions; `wait`
    // returns at once.
    expect(await waitRunsEnded(async () => 'r', new Set('r'), undefined, undefined, wait)).toBe(41);
  });

  test('ends with nothing to wait for and with a question that fails', async () => {
    expect(await waitRunsEnded(async () => 'r', new Set())).toBe(0);
    // A rejected question counts as no active run, so it ends the loop after one poll.
    expect(await waitRunsEnded(() => Promise.reject(new Error('no')), new Set('r'))).toBe(1);
  });
});
