/*
 * Checks the timing of `resilientStream` and `resilientSse` on a manual clock, so waits of minutes
 * pass at once and starts can be compared to the millisecond. `follow` plays a script of attempts
 * and notes when each began and which states were reported; `read` does the like with response
 * bodies, noting each opening and its last event id. The tests move the clock, kick or abort, and
 * then compare these notes.
 */
import { describe, expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import { ManualClock, settle } from '../testing/manual-clock';
import type { KickReason } from './browser-kicks';
import {
  type ResilientStreamOptions,
  resilientSse,
  resilientStream,
  type StreamContext,
} from './resilient-stream';

type Attempt = (context: StreamContext) => unknown;

/**
 * Never beats, so the connect limit applies to it and not the shorter silence limit.
 */
const untilAborted: Attempt = ({ signal }) =>
  new Promise((_, reject) => signal.addEventListener('abort', () => reject(new Error('aborted'))));

/** Runs the attempts in turn, the last one again and again, and notes when each began. */
function follow(attempts: Attempt[], options: Partial<ResilientStreamOptions> = {}) {
  const clock = new ManualClock(0);
  const caller = new AbortController();
  const starts: number[] = [];
  const states: string[] = [];
  let kick: (reason: KickReason) => void = () => {};
  const ended = resilientStream({
    signal: caller.signal,
    clock,
    // Makes the factor of chance 0.75 + 0.5 * 0.5 = 1, so the waits are exact: 1000 after the
    // first failure, then 2000, 4000 and 8000.
    random: () => 0.5,
    onState: (state) => states.push(state),
    kicks: (kicker) => {
      kick = kicker;
      // Unsubscribing puts a recorder in place of the kick, so a later kick shows whether the
      // stream has let go of its source.
      return () => void (kick = () => states.push('unsubscribed'));
    },
    run: async (context) => {
      starts.push(clock.now());
      await attempts[Math.min(context.attempt, attempts.length - 1)]?.(context);
    },
    ...options,
  });
  return { clock, caller, starts, states, ended, kick: (reason: KickReason) => kick(reason) };
}

const fail = (error: unknown) => () => Promise.reject(error);
const overloaded = (retryAfterMs?: number) => fail(new OstrelApiError(503, 'busy', 'Busy', { retryAfterMs }));

describe('waits between attempts', () => {
  // The clock runs to 25 000 in each row. In the second, the event resets the failures, so the
  // wait is 500, and doubling starts over with 1000. A server's 5000 holds until the fourth
  // failure, whose backoff of 8000 is longer. Two reconnects skip their wait; the third waits 500
  // * 2 ** 3 = 4000.
  test.each<[what: string, attempts: Attempt[], starts: number[]]>([
    ['double up to a limit', [fail('x')], [0, 1000, 3000, 7000, 15_000, 23_000]],
    [
      'are short after an event',
      [fail('x'), ({ got }) => got(), fail('x')],
      [0, 1000, 1500, 2500, 4500, 8500, 16_500, 24_500],
    ],
    ['honour what a busy server asks for', [overloaded(5000)], [0, 5000, 10_000, 15_000, 23_000]],
    ['honour no more than a minute', [overloaded(120_000)], [0]],
    ['are never shorter than the backoff', [overloaded(100)], [0, 1000, 3000, 7000, 15_000, 23_000]],
    [
      'are left out twice in a row for attempts that ask for it',
      [
        ({ reconnect }) => reconnect(),
        ({ reconnect }) => reconnect(),
        ({ reconnect }) => reconnect(),
        untilAborted,
      ],
      [0, 0, 0, 4000],
    ],
  ])('%s', async (_, attempts, expected) => {
    const { clock, starts, caller, ended } = follow(attempts);
    await clock.advance(25_000);
    expect(starts).toEqual(expected);
    caller.abort();
    await ended;
  });
});

test('whoever hears of the next attempt can call it off at once', async () => {
  const caller = new AbortController();
  const onState = (state: string) => state === 'reconnecting' && caller.abort();
  const { starts, ended } = follow([fail('x')], { signal: caller.signal, onState });
  // No time passes here, so this settles only if the abort within `onState` keeps the wait from
  // starting.
  await ended;
  expect(starts).toEqual([0]);
});

test('a quiet attempt is given up: before its first sign of life later than after it', async () => {
  const connected: Attempt = (context) => {
    context.beat();
    return untilAborted(context);
  };
  const { clock, starts, states } = follow([untilAborted, connected, untilAborted]);
  // The watchdog looks every 35 000 / 5 = 7000 ms, so the limit of 60 000 is noticed at 63 000; a
  // wait of 1000 leads to 64 000.
  await clock.advance(62_999);
  expect(starts).toHaveLength(1);
  await clock.advance(1001);
  expect(starts).toEqual([0, 64_000]);
  // The beat at 64 000 brings the limit down to 35 000, and the second failure then waits 2000.
  await clock.advance(35_000 + 2000);
  expect(starts).toEqual([0, 64_000, 101_000]);
  expect(states).toEqual(['connecting', 'reconnecting', 'connected', 'reconnecting']);
});

test('a clock that is set makes no silence and prolongs none; time asleep counts', async () => {
  const { clock, starts, kick } = follow([untilAborted]);
  await clock.advance(10_000);
  clock.set(3_600_000);
  await clock.advance(10_000);
  expect(starts).toHaveLength(1);
  clock.set(-7_200_000);
  await clock.advance(50_000);
  expect(starts).toHaveLength(2);

  // The second attempt began after 64 000 ms of running time and has been quiet for only 6000
  // since, too little for a `visible` kick. It restarts because the sleep counts as silence.
  clock.sleep(600_000);
  kick('visible');
  await settle();
  expect(starts).toHaveLength(3);
});

test('kicks end a wait and restart what has been quiet for long enough', async () => {
  const { clock, starts, kick } = follow([fail('x'), untilAborted]);
  await clock.advance(10);
  kick('visible');
  await settle();
  expect(starts).toEqual([0, 10]);
  // Exactly enough for `online`, which asks for 2000 ms of quiet, and too little for `visible`,
  // which asks for 20 000.
  await clock.advance(2000);
  kick('visible');
  await settle();
  expect(starts).toHaveLength(2);
  kick('online');
  await settle();
  expect(starts).toEqual([0, 10, 2010]);
});

describe('the end', () => {
  test('comes with a fatal error, but not with one that followed an abort', async () => {
    const refused = new Error('refused');
    // Throws the same error that `fatal` accepts, but after its own abort, so it leads to a second
    // attempt instead of the end.
    const afterAbort: Attempt = ({ reconnect }) => {
      reconnect();
      throw refused;
    };
    const { starts, ended, kick, states } = follow([afterAbort, fail(refused)], {
      fatal: (error) => error === refused,
    });
    await expect(ended).rejects.toBe(refused);
    expect(starts).toHaveLength(2);
    kick('online');
    expect(states.at(-1)).toBe('unsubscribed');
  });

  test.each<[what: string, end: (stream: ReturnType<typeof follow>) => void, attempts: Attempt[]]>([
    ['the caller, while an attempt runs', ({ caller }) => caller.abort(), [untilAborted]],
    ['the caller, during a wait', ({ caller }) => caller.abort(), [fail('x')]],
    ['an attempt', () => {}, [({ stop }) => stop()]],
  ])('comes quietly from %s, and leaves no timer behind', async (_, end, attempts) => {
    const stream = follow(attempts);
    await settle();
    end(stream);
    await stream.ended;
    await stream.clock.advance(100_000);
    expect(stream.starts).toEqual([0]);
  });

  test('may be decided after each attempt, as may an immediate next one', async () => {
    const outcomes: unknown[] = [];
    const { starts, ended } = follow([({ got }) => got(), fail('x')], {
      after: (outcome) => {
        outcomes.push(outcome);
        return outcomes.length < 3 ? 'now' : 'stop';
      },
    });
    await ended;
    expect(starts).toEqual([0, 0, 0]);
    expect(outcomes.slice(0, 2)).toEqual([
      { got: true, error: undefined, stalled: false },
      { got: false, error: 'x', stalled: false },
    ]);
  });
});

describe('a stream of server-sent events', () => {
  const read = (bodies: string[], onEvent: (data: string, context: StreamContext) => void) => {
    const clock = new ManualClock(0);
    const caller = new AbortController();
    const opened: [at: number, lastEventId?: string][] = [];
    const ended = resilientSse({
      signal: caller.signal,
      clock,
      kicks: null,
      random: () => 0.5,
      open: async ({ attempt, lastEventId }) => {
        opened.push([clock.now(), lastEventId]);
        return new Response(bodies[Math.min(attempt, bodies.length - 1)]);
      },
      onEvent: ({ data }, context) => onEvent(data, context),
    });
    return { clock, caller, opened, ended };
  };

  test('is opened again after its last event', async () => {
    const events: string[] = [];
    // Event b has no id, so the 1 of event a is kept and goes with the second request. That one
    // opens after 500, the wait that follows an attempt with events.
    const { clock, opened } = read(['id: 1\ndata: a\n\ndata: b\n\n', 'id: 2\ndata: c\n\n'], (data) =>
      events.push(data),
    );
    await clock.advance(600);
    expect(events).toEqual(['a', 'b', 'c']);
    expect(opened).toEqual([
      [0, undefined],
      [500, '1'],
    ]);
  });

  test('is not opened in a tight loop when its server only ever asks for a reconnect', async () => {
    // The reconnect aborts the attempt before its event is counted, so the limit of two skipped
    // waits holds. The fourth opening comes after 4000; a fifth would come at 12 000, beyond the
    // time that is run.
    const { clock, opened } = read(['data: again\n\n'], (_, { reconnect }) => reconnect());
    await clock.advance(10_000);
    expect(opened.map(([at]) => at)).toEqual([0, 0, 0, 4000]);
  });
});
