// Events are loaded for what the calendar shows, for the days that come next, and for those of which the phone will remind.

import { addDays, dayAfter, startOfDay } from '@ruvo/client/time/days';
import type { TimeApi } from '@ruvo/client/time/time-api';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import type { RunSignal } from '#/state/account/newest-wins';
import { ostrel } from '#/state/connection/ostrel';
import { useSelected } from '#/state/useSelected';
import { getStatus } from './calendar-status';
import { clipWindows, covered, gapsIn, mergeWindow, type TimeWindow } from './loaded-windows';

/** For which times all events are known. */
const loaded = createStore<readonly TimeWindow[]>(() => []);

export const areLoaded = (from: number, to: number) => covered(loaded.getState(), from, to);
export const useAreLoaded = (from: number, to: number) =>
  useSelected(loaded, (windows) => covered(windows, from, to));

/** Changes with every news of the calendar: an answer that was asked for before it says how things were. */
let news = 0;

/** Any of the events may have changed. */
export function outdate() {
  news += 1;
  loaded.setState([], true);
}

/** Is another with each news, for what is shown of events that aren't loaded with the others. */
export const useCalendarNews = () => useSelected(loaded, () => news);

/** What the calendar shows, or last showed. */
let view: TimeWindow | null = null;

const HOUR_MS = 3_600_000;

/** Reminders are planned from these. */
function soon(): TimeWindow {
  const hour = Math.floor(clock.now() / HOUR_MS) * HOUR_MS;
  return [hour - HOUR_MS, hour + 50 * HOUR_MS];
}

let remindedDays: readonly TimeWindow[] = [];

/** The phone will remind of what begins then. Tells whether anything is to be loaded for that. */
export function remindOf(starts: readonly number[]): boolean {
  remindedDays = starts.map((start) => [startOfDay(start), dayAfter(start)]);
  return !remindedDays.every((day) => areLoaded(...day));
}

const around = ([from, to]: TimeWindow, days: number): TimeWindow => [
  addDays(from, -days),
  addDays(to, days),
];

/** Turning a page or two needs no request. */
const LOADED_DAYS = 7;
const KEPT_DAYS = 45;

/** The calendar shows another time, or none. Tells whether anything is to be loaded for that. */
export function show(next: TimeWindow | null): boolean {
  view = next;
  return next !== null && !areLoaded(...around(next, LOADED_DAYS));
}

/** Forgets all times that are far from what is shown. Gives what is left. */
export function forgetFarWindows(): TimeWindow[] {
  const kept = [soon(), ...remindedDays, ...(view ? [around(view, KEPT_DAYS)] : [])];
  loaded.setState((windows) => clipWindows(windows, kept), true);
  return kept;
}

type Answer = Awaited<ReturnType<TimeApi['events']>>;

/** Asks for what isn't known, and hands over each answer. */
export async function loadWindows(run: RunSignal, take: (answer: Answer, window: TimeWindow) => void) {
  const before = news;
  const { showAiLayer: includeAi } = getStatus().settings;
  const wanted = [...remindedDays, ...(view ? [around(view, LOADED_DAYS)] : [])].reduce(
    (windows, window) => mergeWindow(windows, ...window),
    [soon()],
  );
  const load = async ([from, to]: TimeWindow) => {
    const range = { from: new Date(from).toISOString(), to: new Date(to).toISOString() };
    const answer = await ostrel.time.events({ ...range, includeAi });
    if (run.aborted) return;
    take(answer, [from, to]);
    if (news === before) loaded.setState((windows) => mergeWindow(windows, from, to), true);
  };
  await Promise.all(wanted.flatMap(([from, to]) => gapsIn(loaded.getState(), from, to)).map(load));
}
