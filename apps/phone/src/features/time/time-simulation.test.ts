// Two devices change the same events and todos, while answers get lost, news comes late or never, the phone is offline or the
// app ends, and the server refuses some of it. A failure names its seed; `SEED=123 npx vitest run time-simulation` lives that
// run again.

import '#/state/testing/mock-phone';
import { isRecurring } from '@ruvo/client/time/event-series';
import type { CalendarEvent, RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { expect, test, vi } from 'vitest';
import { textOf, type Words } from '#/design/text/verbatim';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { endSending, givenBackChanges } from '#/state/records/kept-changes';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn, texts } from '#/state/testing/phone';
import { allEvents, createEvent, deleteEvent, events, setView, updateEvent } from './events';
import { tellFailure } from './tell-failure';
import { Series, SeriesServer } from './testing/series-server';
import { TimeServer } from './testing/time-server';
import { addTodo, deleteTodo, todos, updateTodo } from './todos';

const toasts: string[] = [];
// Vitest moves this call above the imports. The list is touched only when a toast is shown, and by
// then it exists.
vi.mock('#/design/overlays/toast', () => ({ toast: (words: Words) => toasts.push(textOf(words)) }));

/**
 * Without SEED, the seeds are 1 to 300. With it, both tests live just that one.
 */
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
  /**
   * Titles that the server has accepted from here, oldest first. Deletions leave no entry.
   */
  saved: string[];
}

function endApp() {
  endAccount();
  for (const { reset } of ALL) reset();
  endSending();
}

/**
 * Lives 40 random steps with one seed, checking all along that nothing shown falls back, and then
 * lets everything calm down and compares both sides. Random choices come from the network, so the
 * order of calls to it is part of what a seed repeats.
 */
async function live(seed: number) {
  beginAccount();
  let isConnected = true;
  const server = new TimeServer(seed, (kind) => {
    const { reload } = kind === 'calendar.changed' ? allEvents : todos;
    // Whether the connection is there is looked at when the news is due, not when it is sent, so
    // news that was on its way at the wrong moment is lost. network is declared below, which is
    // fine because nothing is told before the server exists.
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
    // The object itself marks this write. If a later one has replaced it by the time the answer
    // comes, the later one must stay open, so settle compares the objects and not the titles.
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
    // While a write is open, its title has to show, or no row at all after a deletion.
    if (writing) return (row?.title ?? null) !== writing.title;
    const titles = server.titles.get(row?.id ?? '') ?? [];
    // Compares places in the server's history. With "made 1", "renamed 4", "elsewhere 6" and
    // "renamed 4" saved last, showing "made 1" gives 0 < 1 and is undone, while "elsewhere 6"
    // gives 2 and is fine. A missing row is fine too, as it may have been deleted elsewhere. If
    // nothing has been saved, indexOf gives -1 and nothing counts as undone.
    return row !== null && titles.lastIndexOf(row.title) < titles.indexOf(saved.at(-1) ?? '');
  };

  const create = (title: string) => {
    const kind = network.pick(KINDS);
    const before = new Set(RECORDS[kind].get().rows.keys());
    const saving =
      kind === 'events'
        ? createEvent({ title, start: at(network.between(0, WEEKS * 7 * 24 - 1)), durationMin: 60 })
        : addTodo({ title });
    // The edit returns no id before its answer, so the new row is found as the key that wasn't
    // there before. This needs the row to be in the records as soon as createEvent or addTodo
    // returns.
    const id = [...RECORDS[kind].get().rows.keys()].find((key) => !before.has(key)) ?? '';
    const one: Made = { kind, id, saved: [] };
    made.push(one);
    write(one, title, saving);
  };
  const change = (title: string | null) => {
    const one = made.length > 0 && network.pick(made as [Made]);
    // Looks by the id from the time of creation, which the records still have to understand once
    // the server has given another. A row that is gone from the phone is left alone.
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
    // Set first, so that the loads started below already get through.
    server.isNear = !is;
    if (is) return markOffline();
    markOnline();
    loadAll();
  };

  for (let step = 0; step < STEPS; step++) {
    // The step in each title lets it be traced to a single write. Titles that begin with "no" are
    // refused by the server.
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
        // News that was missed meanwhile doesn't come again, so everything is loaded.
        if (isConnected) loadAll();
      },
      () => {
        // The app ends, and is started again.
        endApp();
        // The new run of the app has no screens that know the old ids. What was written stays in
        // the other map, because it must not be lost with the app.
        made = [];
        beginAccount();
        turnTo(0);
        loadAll();
      },
    ])();
    for (let moment = 0; moment < 5; moment++) {
      // The first of the five checks comes before any time has passed, so a change has to show in
      // the same moment in which it is made.
      for (const one of made) expect(isUndone(one), `seed ${seed}, step ${step}`).toBe(false);
      await network.clock.advance(network.pick([0, 5, 100, network.between(100, 5000)]));
    }
  }

  // The calm begins: answers arrive, news comes and the phone is online. Ten minutes let what is
  // still waiting be sent before everything is loaded once more.
  network.unlucky = false;
  isConnected = true;
  goOffline(false);
  await network.clock.advance(600_000);
  loadAll();
  await network.clock.advance(60_000);
  // From then on, news is enough.
  for (const title of ['late', 'later', null]) changeElsewhere(title);
  await network.clock.advance(60_000);

  // Ids are compared along with titles, so a draft that was left behind or a row that is there
  // twice makes a difference.
  const titlesOf = (rows: Iterable<{ id: string; title: string }>) =>
    Object.fromEntries([...rows].map(({ id, title }) => [id, title] as const).sort());
  expect(titlesOf(todos.get().rows.values()), `seed ${seed}`).toEqual(titlesOf(server.rows.todos.values()));
  for (let week = 0; week < WEEKS; week++) {
    // The calendar loads around what it shows, so each week is opened and given time before it is
    // compared.
    turnTo(week);
    await network.clock.advance(60_000);
    // Counts from the start of this life: an event 170 hours in gives 170 / 168, rounded down to
    // week 1.
    const inWeek = ({ start }: { start?: unknown; id: string }) =>
      Math.floor((Date.parse(String(start)) - day) / WEEK_MS) === week;
    expect(titlesOf([...events.get().rows.values()].filter(inWeek)), `seed ${seed}, week ${week}`).toEqual(
      titlesOf([...server.rows.events.values()].filter(inWeek)),
    );
  }
  // Each "made" title is created once, and the lists outlive their rows. A creation that arrived
  // twice would stand in two lists, even if one of the rows was deleted again.
  const titles = [...server.titles.values()].flat().filter((title) => title.startsWith('made'));
  expect(new Set(titles).size, `seed ${seed}: something exists twice`).toBe(titles.length);
  const known = [
    ...[...server.titles.values()].flat(),
    ...givenBackChanges().map(({ wish }) => recordOf(wish).title),
  ];
  // Each title must have been refused to its writer, have reached the server or be among the
  // changes given back. One that is still open or counts as saved but is found nowhere was lost.
  for (const [title, outcome] of written) {
    expect(outcome === 'refused' || known.includes(title), `seed ${seed}: ${title} is lost`).toBe(true);
  }
  for (const { saved } of made) {
    // The row is found by the title it was created with, since its id may have changed. If nothing
    // was saved, no list matches, and empty equals empty. Titles from elsewhere are left out:
    // "made 3", "elsewhere 9", "renamed 12" leaves the two that were saved.
    const all = [...server.titles.values()].find((titles) => titles[0] === saved[0]) ?? [];
    // Whatever was saved has reached the server, in the order in which it was written.
    expect(
      all.filter((title) => saved.includes(title)),
      `seed ${seed}`,
    ).toEqual(saved);
  }
  endApp();
  void clearTrustData();
  // Whatever still waits on this clock runs out now, after the end of the account and before the
  // next seed starts.
  await network.clock.advance(600_000);
  texts.clear();
}

/** The same title at two times of the same day: they differ by their places. */
const ROWS = [58, 63];
const SCOPES = ['this', 'following', 'all'] as const;
/** Those that happen once, unless somebody makes them weekly. */
const SINGLE = [30, 36];
/** Whoever deletes mostly means one. */
const DELETED = ['this', 'this', 'following'] as const;

/** In every other life, nobody else changes the events: they end up as if each change had arrived at once. */
async function liveWithRows(seed: number) {
  const isAlone = seed % 2 === 0;
  let isConnected = true;
  // Emptied in place, because the mock of toast adds to this very array.
  toasts.length = 0;
  const server = new SeriesServer(seed, () => {
    noteGone();
    network.clock.after(
      network.between(5, 5000),
      () => isConnected && server.isNear && void allEvents.reload(),
    );
  });
  /** What was deleted here, and whether one has gone since, of as many as were in its place and week. */
  const deletions: { event: CalendarEvent; most: number; wasGone: boolean }[] = [];
  const noteGone = () => {
    for (const one of deletions) {
      const { length } = alikeIn(server, one.event);
      // Once true, it stays true. If two stood there and one is left, 1 < 2 counts as gone,
      // although the place isn't empty.
      one.wasGone ||= length < one.most;
      one.most = Math.max(one.most, length);
    }
  };
  /** What still stood there when its deletion counted as done. */
  const notDeleted: CalendarEvent[] = [];
  const { network } = server;
  liveOn(network);
  Object.assign(ostrel, { time: server.api });
  const day = network.clock.now();
  const at = (hour: number) => new Date(day + hour * HOUR_MS).toISOString();
  const windowOf = (week: number) => [day + week * WEEK_MS, day + (week + 1) * WEEK_MS] as const;
  const weekOf = ({ start }: CalendarEvent) => Math.floor((Date.parse(start) - day) / WEEK_MS);
  /** Nobody moves an event to another week. */
  const alikeIn = (calendar: Series, event: CalendarEvent) =>
    calendar.between(...windowOf(weekOf(event))).filter(({ color }) => color === event.color);
  // A calendar without a network, which takes each change from here at once. In lives without
  // anybody else, the server has to end up like it.
  const wanted = new Series();
  // Only Date is replaced, and only while the calendars are filled, so that both are filled at the
  // moment from which the hours are counted.
  vi.useFakeTimers({ toFake: ['Date'], now: day });
  for (const hour of ROWS) {
    const row = { title: 'Yoga', start: at(hour), durationMin: 60, recurrence: ['RRULE:FREQ=WEEKLY'] };
    // Seeds 4 and 5 get rooms, 6 and 7 don't, so lives with and without others come in both kinds.
    // The room tells the two rows apart, which otherwise share their title.
    const location = seed % 4 < 2 ? `room ${hour}` : null;
    for (const calendar of [server, wanted]) calendar.add({ ...row, color: `row ${hour}`, location });
  }
  for (const hour of SINGLE) {
    const single = { title: 'Lunch', start: at(hour), durationMin: 60, color: `single ${hour}` };
    for (const calendar of [server, wanted]) calendar.add(single);
  }
  vi.useRealTimers();
  const start = () => {
    beginAccount();
    setView(...windowOf(0));
    void allEvents.start();
  };
  const goOffline = (is: boolean) => {
    server.isNear = !is;
    if (is) return markOffline();
    markOnline();
    void allEvents.start();
  };
  // The app starts without a connection, and its events are asked for again once it is there.
  goOffline(true);
  start();
  goOffline(false);

  /** What was last written into an event, by its place and week. */
  const written = new Map<string, string>();
  /** The server forgets how single events differ when all of their row change. */
  const single: { place: unknown; week: number }[] = [];
  function change(patchOf: (event: CalendarEvent) => EventPatch | null) {
    const shown = [...events.get().rows.values()];
    const event = shown.length > 0 && network.pick(shown as [CalendarEvent]);
    const [there] = event ? alikeIn(wanted, event) : [];
    // When alone, an event that the phone still shows but the other calendar no longer has is left
    // out, as the change couldn't be made in both.
    if (!event || (isAlone && !there)) return;
    const [patch, place, week] = [patchOf(event), event.color, weekOf(event)];
    const picked = network.pick<RecurScope>(patch ? SCOPES : DELETED);
    // After a change to week 3 alone, "following" from week 2 would reach it, as 3 >= 2, and
    // becomes "this". From week 4 it stays as picked. This matters only when alone, where the
    // result is compared with the second calendar.
    const isForgotten = single.some((one) => one.place === place && (picked === 'all' || one.week >= week));
    const scope = !isRecurring(event) || (isAlone && isForgotten) ? 'this' : picked;
    if (scope === 'this') single.push({ place, week });
    if (there) wanted.change(there.id, scope, patch);
    const name = `${place} ${week}`;
    if (patch) {
      // A move has neither title nor notes, so the text noted earlier for this place and week
      // remains expected.
      const text = patch.title ?? patch.notes;
      if (text) written.set(name, text);
      return updateEvent(event, patch, scope).catch((error) => {
        tellFailure(error);
        // What the end of the app cuts off goes on.
        if (written.get(name) === text && !String(error).includes('ended')) written.delete(name);
      });
    }
    // Nobody misses what was written about it.
    for (const key of written.keys()) if (key.startsWith(`${place} `)) written.delete(key);
    const deletion = { event, most: 1, wasGone: false };
    deletions.push(deletion);
    // Counts right away: if the event has already gone from the server, 0 < 1 marks it, and the
    // deletion has nothing left to prove.
    noteGone();
    return deleteEvent(event, scope).then(() => {
      if (!deletion.wasGone) notDeleted.push(event);
    }, tellFailure);
  }
  const changeElsewhere = (patchOf: (event: CalendarEvent) => EventPatch | null) => {
    const there = server.between(day, day + WEEKS * WEEK_MS);
    const event = !isAlone && there.length > 0 && network.pick(there as [CalendarEvent]);
    if (event) server.change(event.id, network.pick(SCOPES), patchOf(event));
  };
  const repeatElsewhere = () => {
    const single = server.between(day, day + WEEK_MS).filter((event) => !isRecurring(event));
    if (isAlone || single.length === 0) return;
    server.change(network.pick(single as [CalendarEvent]).id, 'this', { recurrence: ['RRULE:FREQ=WEEKLY'] });
  };
  const move = (event: CalendarEvent) => {
    // Days 2 or 3 of the same week, at most 72 + 20 hours in, so the event stays well within the
    // 168 hours of its week. Place and week serve as its name throughout.
    const hour = weekOf(event) * 7 * 24 + network.pick([48, 72]) + network.between(8, 20);
    return { start: at(hour), end: at(hour + 1) };
  };

  for (let step = 0; step < STEPS; step++) {
    // Waits for the step, because ending the app takes time on the clock. Edits are started with
    // void and overlap with the steps after them.
    await network.pick<() => unknown>([
      () => void change(() => ({ title: `title ${step}.` })),
      () => void change(() => ({ notes: `notes ${step}.` })),
      () => void change(() => ({ notes: `notes ${step}.` })),
      () => void change(move),
      () => void change(move),
      () => void change(() => null),
      () => void change(() => null),
      () => changeElsewhere(() => ({ title: `elsewhere ${step}` })),
      () => changeElsewhere(move),
      () => changeElsewhere(() => null),
      repeatElsewhere,
      () => setView(...windowOf(network.between(0, WEEKS - 1))),
      () => goOffline(true),
      () => goOffline(false),
      () => {
        isConnected = !isConnected;
        if (isConnected) void allEvents.start();
      },
      async () => {
        // The app ends once what was done is stored, and is started again.
        await network.clock.advance(10_000);
        endApp();
        start();
        await network.clock.advance(10_000);
      },
    ])();
    await network.clock.advance(network.pick([0, 5, 100, network.between(100, 5000), 60_000]));
  }

  network.unlucky = false;
  isConnected = true;
  goOffline(false);
  await network.clock.advance(600_000);
  // Ids are left out, because changes to rows can give events new ones. Notes that are null and
  // notes that are missing both join as nothing.
  const textsOf = (all: Iterable<CalendarEvent>) =>
    [...all].map(({ title, notes, color, start, end }) => [start, end, color, title, notes].join(' ')).sort();
  // A server that keeps failing is as good as one that refuses.
  const isRefused = toasts.join().includes('Something went wrong.');
  for (let week = 0; week < WEEKS; week++) {
    setView(...windowOf(week));
    await network.clock.advance(60_000);
    const there = textsOf(server.between(...windowOf(week)));
    const shown = [...events.get().rows.values()].filter((event) => weekOf(event) === week);
    expect(textsOf(shown), `seed ${seed}, week ${week}`).toEqual(there);
    // Phone and server must agree in every life. The second calendar counts only when alone, and
    // not after a failed change, which it has taken and the server may not have.
    if (isAlone && !isRefused) {
      expect(there, `seed ${seed}, week ${week}: ${toasts}`).toEqual(
        textsOf(wanted.between(...windowOf(week))),
      );
    }
  }
  expect(notDeleted, `seed ${seed}: deleted, and still there`).toEqual([]);
  expect(server.tooWide, `seed ${seed}: reached more than one day`).toEqual([]);
  const known = [...server.texts, JSON.stringify(givenBackChanges())].join();
  // Searched for as part of one long text. The full stop at the end of what was written keeps
  // "title 1." from being found in "title 12.".
  for (const text of written.values()) expect(known, `seed ${seed}: ${text} is lost`).toContain(text);
  endApp();
  void clearTrustData();
  await network.clock.advance(600_000);
  texts.clear();
}

test('what was done to rows of events reaches them, whatever changes their ids meanwhile', async () => {
  // One life after another, since they share the records, the toasts and ostrel.
  for (const seed of SEEDS.slice(0, 100)) await liveWithRows(seed);
});

test('phone and server agree in the end, nothing is lost or doubled, and no change is undone', async () => {
  for (const seed of SEEDS) await live(seed);
});
