// Two devices change the same events and todos, while answers get lost, news comes late or never, and the server refuses
// some of it. A failure names its seed; `SEED=123 npx vitest run time-simulation` lives that run again.

import '#/state/testing/mock-phone';
import type { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn, texts } from '#/state/testing/phone';
import { createEvent, deleteEvent, updateEvent } from './event-edits';
import { TimeServer } from './testing/time-server';
import { refreshTime, resetLoads, setView } from './time-loads';
import { forgetNews, onTimeFrame } from './time-news';
import { eventOf, todoOf } from './time-state';
import { getTime, resetTime } from './time-store';
import { addTodo, deleteTodo, updateTodo } from './todo-edits';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));
vi.mock('./unsaved-edits', () => ({ keepEdit: () => null, renameEdits: () => {} }));

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 300 }, (_, i) => i + 1);
const STEPS = 40;
const HOUR_MS = 3_600_000;
const WEEK_MS = 7 * 24 * HOUR_MS;
const WEEKS = 5;
const KINDS = ['events', 'todos'] as const;

/** Something that was made on the phone, as the screen that made it knows it. */
interface Made {
  kind: (typeof KINDS)[number];
  id: string;
  /** What was written last, while the server hasn't answered; null for something that was deleted. */
  writing?: { title: string | null };
  saved: string[];
}

/** The account ends, and everything comes to rest. */
async function end({ clock }: UnluckyNetwork) {
  endAccount();
  forgetNews();
  resetLoads();
  resetTime();
  await clock.advance(600_000);
  texts.clear();
}

async function live(seed: number) {
  beginAccount();
  let isConnected = true;
  const server = new TimeServer(seed, (kind) => {
    network.clock.after(network.between(5, 5000), () => isConnected && onTimeFrame(kind, {}));
  });
  const { network } = server;
  liveOn(network);
  Object.assign(ostrel, { time: server.api });
  const day = network.clock.now();
  const at = (hour: number) => new Date(day + hour * HOUR_MS).toISOString();
  const turnTo = (week: number) => setView(day + week * WEEK_MS, day + (week + 1) * WEEK_MS);
  turnTo(0);
  void refreshTime();

  const made: Made[] = [];
  const shown = ({ kind, id }: Pick<Made, 'kind' | 'id'>) =>
    (kind === 'events' ? eventOf : todoOf)(getTime(), id) ?? null;
  /** Shows at once, and until the server has answered. */
  const write = (one: Made, title: string | null, saving: Promise<unknown>) => {
    const writing = { title };
    one.writing = writing;
    void saving.then((outcome) => {
      if (one.writing === writing) one.writing = undefined;
      if (outcome && title) one.saved.push(title);
    });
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
    const before = new Set(getTime()[kind].keys());
    const saving =
      kind === 'events'
        ? createEvent({ title, start: at(network.between(0, WEEKS * 7 * 24 - 1)), durationMin: 60 })
        : addTodo({ title });
    const id = [...getTime()[kind].keys()].find((key) => !before.has(key)) ?? '';
    const one: Made = { kind, id, saved: [] };
    made.push(one);
    write(one, title, saving);
  };
  const rename = (title: string): void => {
    const one = made.length > 0 && network.pick(made as [Made]);
    if (!one) return;
    const [event, todo] = [eventOf(getTime(), one.id), todoOf(getTime(), one.id)];
    if (event) write(one, title, updateEvent(event, { title }));
    if (todo) write(one, title, updateTodo(todo, { title }));
  };
  const remove: () => void = () => {
    const one = made.length > 0 && network.pick(made as [Made]);
    if (!one) return;
    const [event, todo] = [eventOf(getTime(), one.id), todoOf(getTime(), one.id)];
    if (event) write(one, null, deleteEvent(event));
    if (todo) write(one, null, deleteTodo(todo));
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

  for (let step = 0; step < STEPS; step++) {
    network.pick<() => void>([
      () => create(`made ${step}`),
      () => create(`made ${step}`),
      () => create(`no ${step}`),
      () => rename(`renamed ${step}`),
      () => rename(`renamed ${step}`),
      () => rename(`no ${step}`),
      remove,
      () => changeElsewhere(`elsewhere ${step}`),
      () => changeElsewhere(`elsewhere ${step}`),
      () => changeElsewhere(null),
      () => turnTo(network.between(0, WEEKS - 1)),
      () => turnTo(network.between(0, WEEKS - 1)),
      () => {
        isConnected = !isConnected;
        if (isConnected) void refreshTime();
      },
    ])();
    for (let moment = 0; moment < 5; moment++) {
      for (const one of made) expect(isUndone(one), `seed ${seed}, step ${step}`).toBe(false);
      await network.clock.advance(network.pick([0, 5, 100, network.between(100, 5000)]));
    }
  }

  network.unlucky = false;
  await network.clock.advance(600_000);
  isConnected = true;
  void refreshTime();
  await network.clock.advance(60_000);
  // From then on, news is enough.
  for (const title of ['late', 'later', null]) changeElsewhere(title);
  await network.clock.advance(60_000);

  const titlesOf = (rows: Iterable<{ id: string; title: string }>) =>
    Object.fromEntries([...rows].map(({ id, title }) => [id, title] as const).sort());
  expect(titlesOf(getTime().todos.values()), `seed ${seed}`).toEqual(titlesOf(server.rows.todos.values()));
  for (let week = 0; week < WEEKS; week++) {
    turnTo(week);
    await network.clock.advance(60_000);
    const inWeek = ({ start }: { start?: unknown; id: string }) =>
      Math.floor((Date.parse(String(start)) - day) / WEEK_MS) === week;
    expect(titlesOf([...getTime().events.values()].filter(inWeek)), `seed ${seed}, week ${week}`).toEqual(
      titlesOf([...server.rows.events.values()].filter(inWeek)),
    );
  }
  expect([getTime().pendingEvents.size, getTime().pendingTodos.size], `seed ${seed}`).toEqual([0, 0]);
  const firstTitles = [...server.titles.values()].map(([title]) => title);
  expect(new Set(firstTitles).size, `seed ${seed}: something exists twice`).toBe(firstTitles.length);
  for (const { saved } of made) {
    const titles = [...server.titles.values()].find((all) => all[0] === saved[0]) ?? [];
    // Whatever was saved has reached the server, in the order in which it was written.
    expect(
      titles.filter((title) => saved.includes(title)),
      `seed ${seed}`,
    ).toEqual(saved);
  }
  await end(network);
}

test('phone and server agree in the end, nothing exists twice, and no change is undone', async () => {
  for (const seed of SEEDS) {
    await live(seed);
  }
}, 60_000);
