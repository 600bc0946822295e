// Somebody changes rows while answers get lost, news comes late or never, the server is busy or broken, something on the way
// lets nobody through, the phone is offline or the app ends, and another device changes the same rows. A failure names its
// seed; `SEED=123 npx vitest run records-simulation` lives that run again.

import '#/state/testing/mock-phone';
import { isRefused, toError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { refusal, reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { expect, test } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { clearTrustData } from '#/state/storage/trust-stores';
import { inForeground, liveOn, setForeground, texts } from '#/state/testing/phone';
import { createRecords } from './create-records';
import { endSending, givenBackChanges } from './kept-changes';
import { shared } from './shared';

/**
 * With `SEED` set, only that one life runs; otherwise seeds 1 to 300 run one after another.
 */
const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 300 }, (_, i) => i + 1);
const STEPS = 40;
/** So long, a change may be on its way after the phone has looked at the row. */
const RACE_MS = 60_000;

interface Row {
  id: string;
  title: string;
  done: boolean;
  /** Another number after each change. */
  version: number;
}

interface Wish {
  title?: string;
  done?: boolean;
  /** Names the press that asks for it. */
  press?: number;
  /** The title that its writer saw, or saw before their own. */
  seen?: string;
}

/** What comes in place of an answer, for one request or for all of them. */
const NO_ANSWERS: [() => Response, ...(() => Response)[]] = [
  () => refusal(429, 'rate_limited'),
  () => refusal(429, 'rate_limited', { 'retry-after': '30' }),
  () => refusal(503, 'instance_asleep'),
  () => refusal(500, 'internal'),
  () => new Response('<html>No way.</html>', { status: 403, headers: { 'content-type': 'text/html' } }),
];

/** Keeps rows, and the history of their titles. It refuses what begins with "no". */
class RowServer {
  readonly rows = new Map<string, Row>();
  /**
   * A history, never shortened: a title stays here after its row was renamed or removed, so the
   * checks at the end can tell what arrived from what was lost.
   */
  readonly titles: string[] = [];
  /** By row: when another device changed its title. */
  private readonly changedElsewhere = new Map<string, number>();
  readonly overwritten: string[] = [];
  /** By press: when it first arrived. By row: when another device last pressed there. */
  private readonly pressed = new Map<number, number>();
  private readonly pressedElsewhere = new Map<string, number>();
  readonly broughtBack: string[] = [];
  /** The rows that were changed by more than what waits on the phone. */
  readonly touched = new Set<string>();
  /** Without a connection, nothing arrives. */
  isNear = true;
  /** What it answers to everything, while that is so. */
  noAnswer: (() => Response) | null = null;
  /** What arrives is done, and nobody hears of it. */
  isUnheard = false;
  /**
   * Counts what reaches the server, also what it answers with a failure. Requests while it isn't
   * near and those for `/healthz` don't count.
   */
  asked = 0;
  /** Otherwise only of all rows. */
  readonly tellsOfOne: boolean;
  readonly network: UnluckyNetwork;
  /**
   * One counter serves ids and versions, so neither comes twice. The first creation on a new
   * server gives `row-0` with version 1.
   */
  private made = 0;

  constructor(
    seed: number,
    private readonly tell: (row: Row | { id: string; gone: true }) => void,
  ) {
    // Even seeds can be asked for a single row; with odd ones `loadOne` has to search the whole
    // list.
    this.tellsOfOne = seed % 2 === 0;
    this.network = new UnluckyNetwork(seed, true, (url, init) => {
      const answer = this.answer(new URL(url).pathname, init);
      // This has to come after `answer`: by now the row is changed and the news is told, and only
      // the answer is lost. Thrown earlier, it would be a request that never arrived.
      if (this.isUnheard) throw new TypeError('Network request failed');
      return answer;
    });
  }

  /**
   * The 20 seconds pass on the simulated clock. A status that isn't ok is thrown as an error, and
   * an empty body gives null.
   */
  async ask(method: string, path: string, json?: object): Promise<unknown> {
    const response = await withTimeLimit(this.network.clock, 20_000, (signal) => {
      return this.network.http(`https://api.test/${path}`, { method, body: JSON.stringify(json), signal });
    });
    if (!response.ok) throw await toError(response);
    return JSON.parse((await response.text()) || 'null');
  }

  /**
   * `seen` and `press` are taken out, so they never become parts of the row. The wish lies over
   * the old row and that over the defaults, while `id` and `version` come last and can't be
   * overridden.
   */
  write(id: string, { seen, press, ...changes }: Wish, isElsewhere = false): Row {
    const before = this.rows.get(id);
    const row = { title: '', done: false, ...before, ...changes, id, version: this.made++ };
    const changedAt = this.changedElsewhere.get(id);
    const now = this.network.clock.now();
    const arrivedAt = press === undefined ? undefined : this.pressed.get(press);
    // Zero stands for never, as it can't be later than an arrival. A press that arrives at 1,000,
    // is taken back elsewhere at 2,000 and arrives again at 122,000 is 120,000 ms too late, so it
    // is noted if it flips `done` once more. Within `RACE_MS` it may have been on its way already.
    const takenBackAt = this.pressedElsewhere.get(id) ?? 0;
    if (press !== undefined && arrivedAt === undefined) this.pressed.set(press, now);
    else if (arrivedAt !== undefined && takenBackAt > arrivedAt && row.done !== before?.done)
      if (now - takenBackAt > RACE_MS) this.broughtBack.push(`${row.title}: ${row.done}`);
    // An existing row written with neither title nor press comes from a call made outside the kept
    // changes, so it counts like a change from elsewhere.
    if (isElsewhere || (before && !changes.title && press === undefined)) this.touched.add(id);
    if (isElsewhere && changes.done !== undefined) this.pressedElsewhere.set(id, now);
    // Counts only where the title now on the server came from another device. After a title from
    // this phone `changedElsewhere` has no entry, so writing over one's own titles is no fault.
    if (seen !== undefined && before && before.title !== seen && changedAt !== undefined) {
      if (now - changedAt > RACE_MS) this.overwritten.push(`${before.title} by ${row.title}`);
    }
    if (isElsewhere && changes.title) this.changedElsewhere.set(id, now);
    else if (changes.title) this.changedElsewhere.delete(id);
    if (changes.title) this.titles.push(changes.title);
    this.rows.set(id, row);
    this.tell(row);
    return row;
  }

  remove(id: string) {
    this.rows.delete(id);
    this.tell({ id, gone: true });
  }

  private answer(path: string, { method, body }: RequestInit): Response {
    // Thrown before anything is counted or written, unlike `isUnheard`, which loses only the
    // answer.
    if (!this.isNear) throw new TypeError('Network request failed');
    if (path === '/healthz') return reply({});
    this.asked += 1;
    const { network, noAnswer } = this;
    // Decided before the request is read, so whatever gets one of these answers has changed
    // nothing and may be sent again.
    if (noAnswer || network.strikes(0.05)) return (noAnswer ?? network.pick(NO_ANSWERS))();
    // `/rows/row-3` gives `row-3`; `/rows` gives an empty id, which means the list for GET and a
    // new row for POST.
    const [, id = ''] = path.split('/').slice(1);
    const wish = JSON.parse(String(body ?? 'null')) as Wish;
    if (method === 'GET' && !id) {
      const rows = [...this.rows.values()];
      // Of a list in which nobody can read anything, nobody knows what it holds.
      return reply(rows.length > 0 ? [null, ...rows, { id: 7 }] : rows);
    }
    // Also meets a DELETE that is repeated after its first try arrived unheard.
    if (id && !this.rows.has(id)) return reply({ error: { code: 'not_found' } }, 404);
    if (method === 'GET') return reply(this.rows.get(id));
    if (method === 'DELETE') {
      this.remove(id);
      return reply(null);
    }
    // Refused before `write`, so such a title never enters `titles`, and its writer has to hear of
    // it or get it back.
    if (wish.title?.startsWith('no')) return reply({ error: { code: 'refused', message: 'No.' } }, 409);
    return reply(this.write(id || `row-${this.made++}`, wish));
  }
}

/**
 * Both go on counting through restarts and lives, so a change kept from an earlier start never
 * shares its draft id or press with a new one.
 */
let drafts = 0;
let presses = 0;

/** The app, from one start to the next. Some servers don't tell when a row was changed. */
function startApp(server: RowServer, changedAt: 'version' | null = 'version') {
  const lost: string[] = [];
  const all = shared(() => server.ask('GET', 'rows'));
  const records = createRecords<Row>({
    name: 'rows',
    // Leaves out the unreadable entries that the server mixes into its list, such as the one whose
    // id is 7.
    parse(value) {
      const { id, title } = recordOf(value);
      return isText(id) && typeof title === 'string' ? (value as Row) : null;
    },
    load: () => server.ask('GET', 'rows'),
    // Where the list doesn't hold the row, this gives undefined, which says that the row is gone,
    // as a 404 does.
    loadOne: async (id) =>
      server.tellsOfOne
        ? server.ask('GET', `rows/${id}`)
        : listOf(await all()).find((row) => recordOf(row).id === id),
    changedAt,
    onLost: (_, { wish }) => lost.push(String(recordOf(wish).title)),
  });
  return {
    records,
    lost,
    create: records.creation<Wish>('create', {
      draft: ({ title = '' }) => ({ id: `draft-${drafts++}`, title, done: false, version: 0 }),
      send: (wish) => server.ask('POST', 'rows', wish),
      // Finds the row of a creation whose answer was lost. Titles hold the number of their step,
      // so no two creations of one life look alike.
      isTwin: (draft, row) => draft.title === row.title,
      near: () => server.ask('GET', 'rows'),
      isWritten: true,
    }),
    rename: records.change<Wish>('rename', {
      apply: (row, { title = '' }) => ({ ...row, title }),
      about: ({ title }) => title,
      send: (id, wish) => server.ask('PATCH', `rows/${id}`, wish),
      isWritten: true,
    }),
    tick: records.change<Wish>('tick', {
      apply: (row, { done = false }) => ({ ...row, done }),
      about: ({ done }) => done,
      // The press goes along with the wish, so a repeated request carries the same number and the
      // server can recognise it.
      send: (id, wish) => server.ask('PATCH', `rows/${id}`, wish),
      outlives: true,
    }),
    remove: records.change<Wish>('remove', {
      apply: () => null,
      // Narrows the removal to the title. Without this it would be about all parts of the row,
      // `done` and `version` included.
      about: ({ title }) => title,
      send: (id) => server.ask('DELETE', `rows/${id}`),
      outlives: true,
    }),
  };
}

async function live(seed: number) {
  beginAccount();
  // Assigned anew at each restart, so news that was under way reaches the app that runs when it
  // arrives.
  let app: ReturnType<typeof startApp>;
  let newsAt = 0;
  const server = new RowServer(seed, (news) => {
    const { clock } = network;
    // It comes late, but in order.
    newsAt = Math.max(newsAt, clock.elapsed() + network.between(5, 5000));
    clock.after(newsAt - clock.elapsed(), () => {
      if (!server.isNear) return;
      // Whoever misses something learns of that, and asks.
      if (network.strikes(0.2)) void app.records.reload();
      else if ('gone' in news) app.records.hearGone(news.id);
      else app.records.hear(news);
    });
  });
  const { network } = server;
  liveOn(network);
  // Together with the even and odd seeds, any six in a row cover all four kinds of server.
  const changedAt = seed % 3 === 0 ? null : 'version';
  app = startApp(server, changedAt);
  void app.records.start();

  /** What was written, and whether its writer was told that it came to nothing. */
  const written = new Map<string, 'open' | 'saved' | 'refused'>();
  const write = (title: string, saving: Promise<unknown>) => {
    written.set(title, 'open');
    // A title whose saving never settles stays open, and then has to be found on the server or
    // among what was given back.
    const note = (outcome: 'saved' | 'refused') => () =>
      written.get(title) === 'open' && written.set(title, outcome);
    saving.then(note('saved'), note('refused'));
    saving.catch(judge);
  };
  /** Refusals that are none. */
  const unfair: unknown[] = [];
  const judge = (error: unknown) => {
    // Only 404 for a row that is gone and 409 for a title with "no" are decisions about the
    // change. A busy or broken server, or a page from something on the way, has to be waited out
    // and must not end a change.
    if (isRefused(error) && ![404, 409].includes(error.status)) unfair.push(error);
  };
  const tick = (row: Row) =>
    app.tick(row, { done: !row.done, press: presses++ }).catch((error) => {
      judge(error);
      // Nobody has wished otherwise.
      const isOwn = row.id.startsWith('row') && !server.touched.has(row.id);
      // `touched` holds ids of the server, so a press on a draft can't be looked up there and is
      // left out.
      if (isOwn && String(error).includes('changed elsewhere')) unfair.push(error);
    });
  const seenBefore = new Map<string, string>();
  // Picks from what the phone shows, drafts included, while `elsewhere` picks from what the server
  // has.
  const pickRow = (): Row | undefined => {
    const rows = [...app.records.get().rows.values()];
    return rows.length > 0 ? network.pick(rows as [Row]) : undefined;
  };
  const goOffline = (is: boolean) => {
    // Set before `markOnline`, so whatever that sets going can arrive. The reload makes up for
    // news that was dropped meanwhile.
    server.isNear = !is;
    if (is) markOffline();
    else {
      markOnline();
      void app.records.reload();
    }
  };

  for (let step = 0; step < STEPS; step++) {
    const create = (title: string) => write(title, app.create({ title }));
    const rename = (title: string) => {
      const row = pickRow();
      if (!row) return;
      // If `renamed 5` was made from `elsewhere 3`, then `renamed 9` on top of it also names
      // `elsewhere 3`. Should `renamed 5` never arrive, the server still has the title that the
      // writer knew, and nothing counts as overwritten.
      const seen = seenBefore.get(row.title) ?? row.title;
      seenBefore.set(title, seen);
      write(title, app.rename(row, { title, seen }));
    };
    const elsewhere = (change: (row: Row) => void) => {
      const rows = [...server.rows.values()];
      if (rows.length > 0) change(network.pick(rows as [Row]));
    };
    // What is listed twice has two chances. Savings aren't awaited here, as they need the clock to
    // be moved on below.
    await network.pick<() => unknown>([
      () => create(`made ${step}`),
      () => create(`made ${step}`),
      () => create(`no ${step}`),
      () => rename(`renamed ${step}`),
      () => rename(`renamed ${step}`),
      () => rename(`no ${step}`),
      () => {
        const row = pickRow();
        if (row) void tick(row);
      },
      async () => {
        // It arrives as the phone falls asleep, and is taken back on another device.
        const row = pickRow();
        if (!row) return;
        server.isUnheard = true;
        void tick(row);
        await network.clock.advance(1000);
        goOffline(true);
        server.isUnheard = false;
        // `row.done` is the state before the press, so this undoes it. A draft isn't on the server
        // yet and is passed over.
        if (server.rows.has(row.id)) server.write(row.id, { done: row.done }, true);
        // Twice the allowed time, so a press repeated after this can't pass as one that was
        // already on its way.
        await network.clock.advance(2 * RACE_MS);
        goOffline(false);
      },
      () => {
        const row = pickRow();
        if (row) app.remove(row, {}).catch(judge);
      },
      () => {
        // What shows only once the server has it.
        const row = pickRow();
        const call = () => server.ask('PATCH', `rows/${row?.id}`, { done: !row?.done });
        if (row) app.records.hearFrom(call).catch(() => {});
      },
      () => elsewhere(({ id }) => server.write(id, { title: `elsewhere ${step}` }, true)),
      () => elsewhere(({ id }) => server.write(id, { title: `elsewhere ${step}` }, true)),
      () => elsewhere(({ id, done }) => server.write(id, { done: !done }, true)),
      () => elsewhere(({ id, done }) => server.write(id, { done: !done }, true)),
      () => elsewhere(({ id }) => server.remove(id)),
      () => goOffline(true),
      () => goOffline(false),
      () => (server.noAnswer = network.pick(NO_ANSWERS)),
      () => (server.noAnswer = null),
      () => (server.noAnswer = null),
      () => setForeground(!inForeground()),
      async () => {
        // The app ends, and is started again.
        endAccount();
        // With the account ended, `make` passes errors on without `refuse`, so kept notes are
        // neither given back nor forgotten, and the next start can take them over.
        app.records.reset();
        endSending();
        beginAccount();
        app = startApp(server, changedAt);
        void app.records.start();
      },
    ])();
    // With 0 the next step follows in the same instant; the longest waits go beyond `RACE_MS`.
    await network.clock.advance(
      network.pick([0, 5, 100, network.between(100, 5000), network.between(5000, 90_000)]),
    );
  }

  // From here all obstacles are removed. Ten minutes leave time for waiting changes to go out, and
  // the reload fetches what news had missed.
  network.unlucky = false;
  server.noAnswer = null;
  setForeground(true);
  goOffline(false);
  await network.clock.advance(600_000);
  void app.records.reload();
  await network.clock.advance(60_000);

  const titlesOf = (rows: Iterable<Row>) =>
    [...rows].map(({ id, title, done }) => `${id} ${title} ${done}`).sort();
  // A draft or change still lying over a row would differ here too, so this also shows that
  // nothing is left waiting. Order and version don't count.
  expect(titlesOf(app.records.get().rows.values()), `seed ${seed}`).toEqual(titlesOf(server.rows.values()));
  expect(server.overwritten, `seed ${seed}`).toEqual([]);
  expect(server.broughtBack, `seed ${seed}: taken back, and pressed again`).toEqual([]);
  expect(unfair, `seed ${seed}: not refused, but taken back`).toEqual([]);
  // Only creations are counted: a rename sent twice does no harm, but the same `made` title
  // written twice means two rows.
  const made = server.titles.filter((title) => title.startsWith('made'));
  expect(new Set(made).size, `seed ${seed}: something exists twice`).toBe(made.length);
  const back = givenBackChanges().map(({ wish }) => recordOf(wish).title);
  for (const [title, outcome] of written) {
    const isSomewhere = server.titles.includes(title) || back.includes(title) || outcome === 'refused';
    expect(isSomewhere, `seed ${seed}: ${title} is lost`).toBe(true);
    // Whoever was told that it is saved must find it in the server's history; being given back
    // isn't enough.
    if (outcome === 'saved') expect(server.titles, `seed ${seed}`).toContain(title);
  }
  await endLife(app, network);
  return server.titles.length;
}

async function endLife(app: ReturnType<typeof startApp>, { clock }: UnluckyNetwork) {
  endAccount();
  app.records.reset();
  void clearTrustData();
  // Lets timers of this life run out before the stored texts are cleared, so nothing of it reaches
  // the next one.
  await clock.advance(600_000);
  texts.clear();
}

test('phone and server agree in the end; nothing is lost, doubled or overwritten', async () => {
  let written = 0;
  // One at a time, since account, connection, storage and clock are shared by all lives.
  for (const seed of SEEDS) written += await live(seed);
  // With a single seed this asks for 0, so one life in which nothing gets written doesn't fail.
  expect(written, 'nothing happens in these lives').toBeGreaterThanOrEqual(SEEDS.length - 1);
});

test('many changes ask a broken server little, and nothing by the clock in the background', async () => {
  beginAccount();
  // No news is told here, and seed 1 is odd: the app can look at a row only through the whole
  // list.
  const server = new RowServer(1, () => {});
  const { network } = server;
  network.unlucky = false;
  liveOn(network);
  const app = startApp(server);
  const rows = Array.from({ length: 30 }, (_, index) => server.write(`row-${index}`, { title: 'row' }));
  void app.records.start();
  const askedWithin = async (ms: number) => {
    const before = server.asked;
    await network.clock.advance(ms);
    return server.asked - before;
  };
  const tickAll = (done: boolean) => rows.forEach((row) => void app.tick(row, { done }));
  const ticked = () => [...server.rows.values()].filter(({ done }) => done).length;

  await askedWithin(5000);
  markOffline();
  server.isNear = false;
  tickAll(true);
  await askedWithin(60_000);
  server.isNear = true;
  // Thirty presses wait by now. Expected are 31 requests: one list that all of them share, and one
  // PATCH for each.
  markOnline();
  // One look serves them all.
  expect([await askedWithin(10_000), ticked()]).toEqual([31, 30]);

  server.noAnswer = () => refusal(500, 'internal');
  tickAll(false);
  // Ten minutes of failures for 30 waiting changes: fewer than 100 requests leave each little more
  // than three.
  expect(await askedWithin(600_000)).toBeLessThan(100);
  setForeground(false);
  expect(await askedWithin(600_000)).toBe(0);
  server.noAnswer = null;
  // Still in the background: coming back online is an event, not the clock, and has to be enough
  // to send what waits.
  markOffline();
  markOnline();
  await askedWithin(10_000);
  expect(ticked()).toBe(0);
  setForeground(true);
  await endLife(app, network);
});
