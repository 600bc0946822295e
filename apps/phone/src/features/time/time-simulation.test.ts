// Two devices change the same events and todos, while answers get lost, news comes late or never, the phone is offline or the
// app ends, and the server refuses some of it. A failure names its seed; `SEED=123 npx vitest run time-simulation` lives that
// run again.

import '#/state/testing/mock-phone';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { endSending, givenBackChanges } from '#/state/records/kept-changes';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn, texts } from '#/state/testing/phone';
import { allEvents, createEvent, deleteEvent, events, setView, updateEvent } from './events';
import { TimeServer } from './testing/time-server';
import { addTodo, deleteTodo, todos, updateTodo } from './todos';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 300 }, (_, i) => i + 1);
const STEPS = 40;
const HOUR_MS = 3_600_000;
const WEEK_MS = 7 * 24 * HOUR_MS;
const WEEKS = 5;
const KINDS = ['events', 'todos'] as const;
const RECORDS = { events, todos };
const ALL = [allEvents, todos];

/** Something that was made on the phone, as the screen that made it knows it. */
interface Made {
  kind: (typeof KINDS)[number];
  id: string;
  /** What was written last, while the server hasn't answered; null for something that was deleted. */
  writing?: { title: string | null };
  saved: string[];
}

function endApp() {
  endAccount();
  for (const { reset } of ALL) reset();
  endSending();
}

async function live(seed: number) {
  beginAccount();
  let isConnected = true;
  const server = new TimeServer(seed, (kind) => {
    const { reload } = kind === 'calendar.changed' ? allEvents : todos;
    network.clock.after(network.between(5, 5000), () => isConnected && server.isNear && void reload());
  });
  const { network } = server;
  liveOn(network);
  Object.assign(ostrel, { time: server.api });
  const day = network.clock.now();
  const at = (hour: number) => new Date(day + hour * HOUR_MS).toISOString();
  const turnTo = (week: number) => setView(day + week * WEEK_MS, day + (week + 1) * WEEK_MS);
  const loadAll = () => ALL.forEach(({ start }) => void start());
  turnTo(0);
  loadAll();

  let made: Made[] = [];
  /** What was written, and whether its writer was told that it came to nothing. */
  const written = new Map<string, 'open' | 'saved' | 'refused'>();
  const shown = ({ kind, id }: Made) => RECORDS[kind].find(id) ?? null;
  /** Shows at once, and until the server has answered. */
  const write = (one: Made, title: string | null, saving: Promise<unknown>) => {
    const writing = { title };
    one.writing = writing;
    if (title) written.set(title, 'open');
    const settle = (outcome: 'saved' | 'refused') => () => {
      if (one.writing === writing) one.writing = undefined;
      if (title) written.set(title, outcome);
      if (title && outcome === 'saved') one.saved.push(title);
    };
    saving.then(settle('saved'), settle('refused'));
  };

  /** Whether the phone shows something older than what was written here. */
  const isUndone = (one: Made) => {
    const { writing, saved } = one;
    const row = shown(one);
    if (writing) return (row?.title ?? null) !== writing.title;
    const titles = server.titles.get(row?.id ?? '') ?? [];
    return row !== null && titles.lastIndexOf(row.title) < titles.indexOf(saved.at(-1) ?? '');
  };

  const create = (title: string) => {
    const kind = network.pick(KINDS);
    const before = new Set(RECORDS[kind].get().rows.keys());
    const saving =
      kind === 'events'
        ? createEvent({ title, start: at(network.between(0, WEEKS * 7 * 24 - 1)), durationMin: 60 })
        : addTodo({ title });
    const id = [...RECORDS[kind].get().rows.keys()].find((key) => !before.has(key)) ?? '';
    const one: Made = { kind, id, saved: [] };
    made.push(one);
    write(one, title, saving);
  };
  const change = (title: string | null) => {
    const one = made.length > 0 && network.pick(made as [Made]);
    const [event, todo] = one ? [events.find(one.id), todos.find(one.id)] : [];
    if (one && event) {
      write(one, title, title ? updateEvent(event, { title }, 'this') : deleteEvent(event, 'this'));
    }
    if (one && todo) write(one, title, title ? updateTodo(todo, { title }) : deleteTodo(todo));
  };
  /** Nobody changes elsewhere what has only just been made. */
  const changeElsewhere = (title: string | null) => {
    const kind = network.pick(KINDS);
    const old = [...server.rows[kind].values()].filter(
      ({ madeAt }) => Number(madeAt) < network.clock.now() - 200_000,
    );
    if (old.length > 0)
      server.write(kind, network.pick(old as [(typeof old)[0]]).id, title === null ? null : { title });
  };
  const goOffline = (is: boolean) => {
    server.isNear = !is;
    if (is) return markOffline();
    markOnline();
    loadAll();
  };

  for (let step = 0; step < STEPS; step++) {
    network.pick<() => unknown>([
      () => create(`made ${step}`),
      () => create(`made ${step}`),
      () => create(`no ${step}`),
      () => change(`renamed ${step}`),
      () => change(`renamed ${step}`),
      () => change(`no ${step}`),
      () => change(null),
      () => changeElsewhere(`elsewhere ${step}`),
      () => changeElsewhere(`elsewhere ${step}`),
      () => changeElsewhere(null),
      () => turnTo(network.between(0, WEEKS - 1)),
      () => turnTo(network.between(0, WEEKS - 1)),
      () => goOffline(true),
      () => goOffline(false),
      () => {
        isConnected = !isConnected;
        if (isConnected) loadAll();
      },
      () => {
        // The app ends, and is started again.
        endApp();
        made = [];
        beginAccount();
        turnTo(0);
        loadAll();
      },
    ])();
    for (let moment = 0; moment < 5; moment++) {
      for (const one of made) expect(isUndone(one), `seed ${seed}, step ${step}`).toBe(false);
      await network.clock.advance(network.pick([0, 5, 100, network.between(100, 5000)]));
    }
  }

  network.unlucky = false;
  isConnected = true;
  goOffline(false);
  await network.clock.advance(600_000);
  loadAll();
  await network.clock.advance(60_000);
  // From then on, news is enough.
  for (const title of ['late', 'later', null]) changeElsewhere(title);
  await network.clock.advance(60_000);

  const titlesOf = (rows: Iterable<{ id: string; title: string }>) =>
    Object.fromEntries([...rows].map(({ id, title }) => [id, title] as const).sort());
  expect(titlesOf(todos.get().rows.values()), `seed ${seed}`).toEqual(titlesOf(server.rows.todos.values()));
  for (let week = 0; week < WEEKS; week++) {
    turnTo(week);
    await network.clock.advance(60_000);
    const inWeek = ({ start }: { start?: unknown; id: string }) =>
      Math.floor((Date.parse(String(start)) - day) / WEEK_MS) === week;
    expect(titlesOf([...events.get().rows.values()].filter(inWeek)), `seed ${seed}, week ${week}`).toEqual(
      titlesOf([...server.rows.events.values()].filter(inWeek)),
    );
  }
  const titles = [...server.titles.values()].flat().filter((title) => title.startsWith('made'));
  expect(new Set(titles).size, `seed ${seed}: something exists twice`).toBe(titles.length);
  const known = [
    ...[...server.titles.values()].flat(),
    ...givenBackChanges().map(({ wish }) => recordOf(wish).title),
  ];
  for (const [title, outcome] of written) {
    expect(outcome === 'refused' || known.includes(title), `seed ${seed}: ${title} is lost`).toBe(true);
  }
  for (const { saved } of made) {
    const all = [...server.titles.values()].find((titles) => titles[0] === saved[0]) ?? [];
    // Whatever was saved has reached the server, in the order in which it was written.
    expect(
      all.filter((title) => saved.includes(title)),
      `seed ${seed}`,
    ).toEqual(saved);
  }
  endApp();
  void clearTrustData();
  await network.clock.advance(600_000);
  texts.clear();
}

test('phone and server agree in the end, nothing is lost or doubled, and no change is undone', async () => {
  for (const seed of SEEDS) await live(seed);
});
