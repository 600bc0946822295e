// Somebody changes rows while answers get lost, news comes late or never, the phone is offline or the app ends, and another
// device changes the same rows. A failure names its seed; `SEED=123 npx vitest run records-simulation` lives that run again.

import '#/state/testing/mock-phone';
import { toError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { expect, test } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn, texts } from '#/state/testing/phone';
import { createRecords } from './create-records';
import { endSending, givenBackChanges } from './kept-changes';

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 300 }, (_, i) => i + 1);
const STEPS = 40;
/** So long, a change may be on its way after the phone has looked at the row. */
const RACE_MS = 60_000;

interface Row {
  id: string;
  title: string;
  done: boolean;
}

interface Wish {
  title?: string;
  done?: boolean;
  /** The title that its writer saw, or saw before their own. */
  seen?: string;
}

/** Keeps rows, and the history of their titles. It refuses what begins with "no". */
class RowServer {
  readonly rows = new Map<string, Row>();
  readonly titles: string[] = [];
  /** By row: when another device changed its title. */
  private readonly changedElsewhere = new Map<string, number>();
  readonly overwritten: string[] = [];
  /** Without a connection, nothing arrives. */
  isNear = true;
  readonly network: UnluckyNetwork;
  private made = 0;

  constructor(
    seed: number,
    private readonly tell: (row: Row | { id: string; gone: true }) => void,
  ) {
    this.network = new UnluckyNetwork(seed, true, (url, init) => this.answer(new URL(url).pathname, init));
  }

  async ask(method: string, path: string, json?: object): Promise<unknown> {
    const response = await withTimeLimit(this.network.clock, 20_000, (signal) => {
      if (!this.isNear) return Promise.reject(new TypeError('Network request failed'));
      return this.network.http(`https://api.test/${path}`, { method, body: JSON.stringify(json), signal });
    });
    if (!response.ok) throw await toError(response);
    return JSON.parse((await response.text()) || 'null');
  }

  write(id: string, { seen, ...changes }: Wish, isElsewhere = false): Row {
    const before = this.rows.get(id);
    const row = { title: '', done: false, ...before, ...changes, id };
    const changedAt = this.changedElsewhere.get(id);
    const now = this.network.clock.now();
    if (seen !== undefined && before && before.title !== seen && changedAt !== undefined) {
      if (now - changedAt > RACE_MS) this.overwritten.push(`${before.title} by ${row.title}`);
    }
    if (isElsewhere) this.changedElsewhere.set(id, now);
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
    if (path === '/healthz') return reply({});
    const [, id = ''] = path.split('/').slice(1);
    const wish = JSON.parse(String(body ?? 'null')) as Wish;
    if (method === 'GET' && !id) return reply([null, ...this.rows.values(), { id: 7 }]);
    if (id && !this.rows.has(id)) return reply({ error: { code: 'not_found' } }, 404);
    if (method === 'GET') return reply(this.rows.get(id));
    if (method === 'DELETE') {
      this.remove(id);
      return reply(null);
    }
    if (wish.title?.startsWith('no')) return reply({ error: { code: 'refused', message: 'No.' } }, 409);
    return reply(this.write(id || `row-${this.made++}`, wish));
  }
}

let drafts = 0;

/** The app, from one start to the next. */
function startApp(server: RowServer) {
  const lost: string[] = [];
  const records = createRecords<Row>({
    name: 'rows',
    parse(value) {
      const { id, title } = recordOf(value);
      return isText(id) && typeof title === 'string' ? (value as Row) : null;
    },
    load: () => server.ask('GET', 'rows'),
    loadOne: (id) => server.ask('GET', `rows/${id}`),
    onLost: (_, { wish }) => lost.push(String(recordOf(wish).title)),
  });
  return {
    records,
    lost,
    create: records.creation<Wish>('create', {
      draft: ({ title = '' }) => ({ id: `draft-${drafts++}`, title, done: false }),
      send: (wish) => server.ask('POST', 'rows', wish),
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
      send: (id, wish) => server.ask('PATCH', `rows/${id}`, wish),
      outlives: true,
    }),
    remove: records.change<Wish>('remove', {
      apply: () => null,
      about: ({ title }) => title,
      send: (id) => server.ask('DELETE', `rows/${id}`),
      outlives: true,
    }),
  };
}

async function live(seed: number) {
  beginAccount();
  let app: ReturnType<typeof startApp>;
  const server = new RowServer(seed, (news) => {
    const { clock } = network;
    clock.after(network.between(5, 5000), () => {
      if (!server.isNear) return;
      // Whoever misses something learns of that, and asks.
      if (network.strikes(0.2)) void app.records.reload();
      else if ('gone' in news) app.records.hearGone(news.id);
      else app.records.hear(news);
    });
  });
  const { network } = server;
  liveOn(network);
  app = startApp(server);
  void app.records.start();

  /** What was written, and whether its writer was told that it came to nothing. */
  const written = new Map<string, 'open' | 'saved' | 'refused'>();
  const write = (title: string, saving: Promise<unknown>) => {
    written.set(title, 'open');
    const note = (outcome: 'saved' | 'refused') => () =>
      written.get(title) === 'open' && written.set(title, outcome);
    saving.then(note('saved'), note('refused'));
  };
  const seenBefore = new Map<string, string>();
  const pickRow = (): Row | undefined => {
    const rows = [...app.records.get().rows.values()];
    return rows.length > 0 ? network.pick(rows as [Row]) : undefined;
  };
  const goOffline = (is: boolean) => {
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
      const seen = seenBefore.get(row.title) ?? row.title;
      seenBefore.set(title, seen);
      write(title, app.rename(row, { title, seen }));
    };
    const elsewhere = (change: (row: Row) => void) => {
      const rows = [...server.rows.values()];
      if (rows.length > 0) change(network.pick(rows as [Row]));
    };
    network.pick<() => unknown>([
      () => create(`made ${step}`),
      () => create(`made ${step}`),
      () => create(`no ${step}`),
      () => rename(`renamed ${step}`),
      () => rename(`renamed ${step}`),
      () => rename(`no ${step}`),
      () => {
        const row = pickRow();
        if (row) app.tick(row, { done: !row.done }).catch(() => {});
      },
      () => {
        const row = pickRow();
        if (row) app.remove(row, {}).catch(() => {});
      },
      () => {
        // What shows only once the server has it.
        const row = pickRow();
        const call = () => server.ask('PATCH', `rows/${row?.id}`, { done: !row?.done });
        if (row) app.records.hearFrom(call).catch(() => {});
      },
      () => elsewhere(({ id }) => server.write(id, { title: `elsewhere ${step}` }, true)),
      () => elsewhere(({ id }) => server.write(id, { title: `elsewhere ${step}` }, true)),
      () => elsewhere(({ id }) => server.remove(id)),
      () => goOffline(true),
      () => goOffline(false),
      async () => {
        // The app ends, and is started again.
        endAccount();
        app.records.reset();
        endSending();
        beginAccount();
        app = startApp(server);
        void app.records.start();
      },
    ])();
    await network.clock.advance(
      network.pick([0, 5, 100, network.between(100, 5000), network.between(5000, 90_000)]),
    );
  }

  network.unlucky = false;
  goOffline(false);
  await network.clock.advance(600_000);
  void app.records.reload();
  await network.clock.advance(60_000);

  const titlesOf = (rows: Iterable<Row>) =>
    [...rows].map(({ id, title, done }) => `${id} ${title} ${done}`).sort();
  expect(titlesOf(app.records.get().rows.values()), `seed ${seed}`).toEqual(titlesOf(server.rows.values()));
  expect(server.overwritten, `seed ${seed}`).toEqual([]);
  const made = server.titles.filter((title) => title.startsWith('made'));
  expect(new Set(made).size, `seed ${seed}: something exists twice`).toBe(made.length);
  const back = givenBackChanges().map(({ wish }) => recordOf(wish).title);
  for (const [title, outcome] of written) {
    const isSomewhere = server.titles.includes(title) || back.includes(title) || outcome === 'refused';
    expect(isSomewhere, `seed ${seed}: ${title} is lost`).toBe(true);
    if (outcome === 'saved') expect(server.titles, `seed ${seed}`).toContain(title);
  }
  endAccount();
  app.records.reset();
  void clearTrustData();
  await network.clock.advance(600_000);
  texts.clear();
}

test('phone and server agree in the end; nothing is lost, doubled or overwritten', async () => {
  for (const seed of SEEDS) await live(seed);
});
