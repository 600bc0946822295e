/*
 * Runs `sure` and `onceAnswered` on a fake clock against a small server that can do its work and
 * still lose the answer. `send` and `look` are called directly, so `status` matters only to the
 * health check that `reachable` makes while offline. Each table row says how the requests end,
 * what the caller hears at first, what comes of it later and how often the change was sent. The
 * tests after it cover being offline, the end of the account, the pauses between questions and
 * changes that can't be looked up.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { liveOn } from '#/state/testing/phone';
import { markOffline, markOnline } from './online';
import { cannotTell, onceAnswered, type SureOptions, sure, UnsureError } from './sure';

let status = 200;
const network = new UnluckyNetwork(1, false, () => new Response(null, { status }));
liveOn(network);

beforeEach(beginAccount);
afterEach(() => {
  endAccount();
  markOnline();
  status = 200;
});

const lost = () => new TypeError('Network request failed');
/**
 * The default name begins with `http_`, which `hasAnswered` takes for a failure on the way. A name
 * such as `internal` with status 500 means that the service itself failed, so no repeat is needed
 * to know the outcome.
 */
const failed = (code: number, name = `http_${code}`) => new OstrelApiError(code, name, 'No.');

/** What the server has, whatever of it its answers say. */
class Server {
  has = 0;
  looks = 0;
  /** What each request ends with; it has done its work by then, unless it `did` not. */
  constructor(
    private readonly ends: { did: boolean; fails?: Error }[],
    private readonly silentLooks = 0,
  ) {}
  readonly send = vi.fn(async () => {
    // Once the list is used up, a request succeeds. A row therefore names only the tries that end
    // otherwise.
    const { did, fails } = this.ends.shift() ?? { did: true };
    // The work counts before the failure is thrown: that is how an answer gets lost after
    // everything was done.
    if (did) this.has += 1;
    if (fails) throw fails;
    return 'answered';
  });
  readonly look = async () => {
    this.looks += 1;
    // Busy and unreachable take turns, beginning with 429. Both make `onceAnswered` pause and ask
    // again.
    if (this.looks <= this.silentLooks) throw this.looks % 2 ? failed(429) : lost();
    return this.has > 0 ? 'found' : undefined;
  };
}

interface Case {
  ends: { did: boolean; fails?: Error }[];
  silentLooks?: number;
  options?: SureOptions;
  /** Its caller still waits for it after that. */
  isWanted?: boolean;
  /** What its caller hears within half a minute, and what comes of it after that. */
  hears: string;
  /**
   * Undefined means that the change never arrived. It is compared only when `hears` is `unsure`.
   */
  later?: string | undefined;
  sent: number;
}

const AGAIN = { again: true };

// With four silent looks, the questions come at 0, 5, 15, 35 and 75 seconds. The caller hears
// `unsure` after 5, and the look at 75 decides. With two silent looks and `soon`, the first real
// answer comes at 15 seconds, past the 10 in which a repeat is allowed, so nothing is sent again.
test.each<[string, Case]>([
  ['an answer', { ends: [{ did: true }], hears: 'answered', sent: 1 }],
  ['a refusal', { ends: [{ did: false, fails: failed(409) }], hears: 'No.', sent: 1 }],
  ['a lost answer', { ends: [{ did: true, fails: lost() }], hears: 'found', sent: 1 }],
  ['a gateway that gave up', { ends: [{ did: true, fails: failed(504) }], hears: 'found', sent: 1 }],
  [
    'a service that failed by itself',
    { ends: [{ did: false, fails: failed(500, 'internal') }], hears: 'No.', sent: 1 },
  ],
  [
    'a creation that never arrived isn’t repeated',
    { ends: [{ did: false, fails: lost() }], hears: 'unsure', later: undefined, sent: 1 },
  ],
  [
    'what does no harm twice is',
    { ends: [{ did: false, fails: lost() }], options: AGAIN, hears: 'answered', sent: 2 },
  ],
  [
    'what may soon be taken back is while the press is fresh',
    { ends: [{ did: false, fails: lost() }], options: { again: 'soon' }, hears: 'answered', sent: 2 },
  ],
  [
    'and gives way after that',
    {
      ends: [{ did: false, fails: lost() }],
      silentLooks: 2,
      options: { again: 'soon' },
      isWanted: true,
      hears: 'unsure',
      later: undefined,
      sent: 1,
    },
  ],
  [
    'a repeat that is refused because of the first try',
    {
      ends: [
        { did: false, fails: lost() },
        { did: true, fails: failed(409) },
      ],
      options: AGAIN,
      hears: 'found',
      sent: 2,
    },
  ],
  [
    'a refusal of what an earlier start has done, while the server is busy',
    {
      ends: [{ did: true, fails: failed(409) }],
      silentLooks: 1,
      options: { again: true, once: true },
      hears: 'found',
      sent: 1,
    },
  ],
  [
    'a server out of reach for a while',
    { ends: [{ did: true, fails: lost() }], silentLooks: 4, hears: 'unsure', later: 'found', sent: 1 },
  ],
  ...[false, true].map((isWanted): [string, Case] => [
    `after that, what never arrived is sent again: ${isWanted}`,
    {
      ends: [{ did: false, fails: lost() }],
      silentLooks: 4,
      options: AGAIN,
      isWanted,
      hears: 'unsure',
      later: isWanted ? 'answered' : undefined,
      sent: isWanted ? 2 : 1,
    },
  ]),
])('%s', async (_, { ends, silentLooks, options, isWanted = false, hears, later, sent }) => {
  // A copy, because `send` takes entries off the list.
  const server = new Server([...ends], silentLooks);
  const outcome = sure(server.send, server.look, options).catch((error: Error) => {
    // Set as soon as the error is heard, as `untilKnown` does. `findOut` reads it after its next
    // answer, to decide whether the change may still be sent again.
    if (error instanceof UnsureError) error.isWanted = isWanted;
    return error;
  });
  await network.clock.advance(30_000);
  const heard = await outcome;
  if (heard instanceof UnsureError) {
    expect(hears).toBe('unsure');
    // Long enough for the slowest rows. Without leave to repeat, looks that find nothing go on
    // until 60 seconds have passed since the first answer, which the pauses stretch to 75.
    await network.clock.advance(120_000);
    expect(await heard.outcome).toBe(later);
  } else expect(heard instanceof Error ? heard.message : heard).toBe(hears);
  expect(server.send).toHaveBeenCalledTimes(sent);
});

test('offline, nothing is sent; with the end of the account, nothing comes of it', async () => {
  const server = new Server([{ did: true, fails: lost() }], 99);
  markOffline();
  status = 503;
  const offline = expect(sure(server.send, server.look)).rejects.toThrow('Network request failed');
  await network.clock.advance(10_000);
  await offline;
  expect(server.send).not.toHaveBeenCalled();

  // The app still counts as offline, so `sure` probes first, and this answer lets it send.
  status = 200;
  const cut = expect(sure(server.send, server.look)).rejects.toHaveProperty('name', 'AbortError');
  await network.clock.advance(2000);
  // At 2 seconds the caller hasn't been told `unsure` yet, which takes 5. The abort ends the pause
  // at once, and the loop then throws instead of asking again.
  endAccount();
  await network.clock.advance(10_000);
  await cut;
});

// The pause is the longer of the doubling wait (5, 10, 20, 40 seconds) and the rest asked for,
// which is capped at 60. A rest of 30 thus gives 30, 30, 30 and 40, and one of 3600 gives 60 each
// time.
test.each([
  [[5, 15, 35, 75], undefined],
  [[30, 60, 90, 130], 30],
  [[60, 120, 180, 240], 3600],
])('a server is asked again after %j seconds if it wants to rest for %s', async (at, rest) => {
  const [begun, asked] = [network.clock.now(), [] as number[]];
  const retryAfterMs = rest && rest * 1000;
  const ask = async () => {
    asked.push((network.clock.now() - begun) / 1000);
    // The first four questions fail and the fifth is answered, so `asked` holds 0 and the four
    // times of the row.
    if (asked.length <= at.length) throw new OstrelApiError(429, 'rate_limited', 'No.', { retryAfterMs });
  };
  const answered = onceAnswered(ask);
  await network.clock.advance(1000);
  // The network is there again: that alone is no reason to disturb it.
  if (rest) [markOffline, markOnline].forEach((mark) => void mark());
  await network.clock.advance(300_000);
  await answered;
  expect(asked).toEqual([0, ...at]);
});

test('what can’t be seen from here stays with whoever wanted it, and isn’t repeated', async () => {
  // The server has done it, but `cannotTell` throws an error that isn't transient. It passes
  // straight through `onceAnswered`, without a pause or a second try.
  const server = new Server([{ did: true, fails: lost() }]);
  const unseen = expect(sure(server.send, cannotTell)).rejects.toThrow('This may have gone through.');
  await network.clock.advance(1000);
  await unseen;
  expect(server.send).toHaveBeenCalledTimes(1);
});
