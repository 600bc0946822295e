// What a finger on the grid means. Lengths are in points. `scale` says how much its texts are enlarged, and the hours with
// them.

import {
  addDays,
  addMinutes,
  atMinutes,
  DAY_MIN,
  hmToMin,
  isSameDay,
  MIN,
  minutesOfDay,
} from '@ruvo/client/time/days';
import { createRange, resizeTo, SNAP_MIN, snap } from '@ruvo/client/time/event-drags';
import { clamp } from '@ruvo/protocol/values/clamp';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';

/** The height of an hour, and the width of the column in which the hours stand. */
export const HOUR_PX = 52;
const GUTTER = 48;
/** Room for the upper half of what stands on the first line. */
export const GRID_TOP = 6;

/** How long an event is that somebody asks for with a tap. */
const TAP_MIN = 30;

export interface Span {
  start: number;
  end: number;
}

export interface Grid {
  /** The midnights with which its columns begin. */
  days: readonly number[];
  /** The width of a day. */
  colW: number;
  scale: number;
}

export const gutterOf = (scale: number) => GUTTER * Math.min(scale, CHROME_MAX_SCALE);

export const gridOf = (days: readonly number[], width: number, scale: number): Grid => ({
  days,
  colW: (width - gutterOf(scale)) / days.length,
  scale,
});

/** Where a day begins, from the side on which the hours stand. */
export const xOf = (column: number, { colW, scale }: Grid) => gutterOf(scale) + column * colW;
export const yOf = (minutes: number, scale: number) => (minutes / 60) * HOUR_PX * scale;
export const minutesAt = (y: number, scale: number) => (y / HOUR_PX / scale) * 60;

export const snapMin = (minutes: number) => clamp(snap(minutes), 0, DAY_MIN);
/** The quarter of an hour in which a touch lies. */
export const stepAt = (minutes: number) =>
  clamp(Math.floor(minutes / SNAP_MIN) * SNAP_MIN, 0, DAY_MIN - SNAP_MIN);

/** `x` runs from the side on which the hours stand. */
export const columnAt = (x: number, { days, colW, scale }: Grid) =>
  clamp(Math.floor((x - gutterOf(scale)) / colW), 0, days.length - 1);

/** By the clock on the wall: on some days an hour is missing. */
export function newSpan(day: number, fromMin: number, toMin: number): Span {
  const { startMin, endMin } = createRange(fromMin, toMin, TAP_MIN);
  const [start, end] = [atMinutes(day, startMin), atMinutes(day, endMin)];
  // What begins in the missing hour is moved on, beyond an end that isn't.
  return { start, end: end > start ? end : addMinutes(start, endMin - startMin) };
}

/** How far a finger has moved something, in whole steps. */
interface Shift {
  days: number;
  minutes: number;
}

/** It stays on the days that are shown. `column` is that of its own. */
export const shiftOf = (dx: number, dy: number, column: number, { days, colW, scale }: Grid): Shift => ({
  days: clamp(Math.round(dx / colW), -column, days.length - 1 - column),
  minutes: clamp(snap(minutesAt(dy, scale)), -DAY_MIN, DAY_MIN),
});

/** By the clock on the wall, as the grid is drawn. */
const later = (time: number, minutes: number) =>
  minutes ? atMinutes(time, minutesOfDay(time) + minutes) : time;

/** Null when nothing has moved. */
export function commitMove({ start, end }: Span, { days, minutes }: Shift): Span | null {
  if (!days && !minutes) return null;
  const moved = later(addDays(start, days), minutes);
  return { start: moved, end: moved + end - start };
}

export function commitResize({ start, end }: Span, dy: number, scale: number): Span | null {
  const minutes = snap(minutesAt(dy, scale));
  return minutes ? { start, end: resizeTo(start, 0, later(end, minutes)) } : null;
}

/** The least height of a block that somebody makes shorter. */
const SHORTEST = 16;

/** How much taller a block is drawn while somebody pulls at its end. */
export const stretchOf = (dy: number, height: number, scale: number) =>
  Math.max(yOf(snap(minutesAt(dy, scale)), scale), SHORTEST - height);

const MOST_HOURS_BEFORE_NOW = 1.5;
const EIGHT = 8 * 60;

/** The minute of the day above which the grid is scrolled to show a time of it. */
export const minuteBefore = (time: number) =>
  Math.max(0, Math.floor(minutesOfDay(time)) - MOST_HOURS_BEFORE_NOW * 60);

/** And at first: what comes next today, else the morning. */
export const firstMinute = ({ days }: Pick<Grid, 'days'>, now: number, workStart: string) =>
  days.some((day) => isSameDay(day, now)) ? minuteBefore(now) : Math.max(0, hmToMin(workStart, EIGHT) - 30);

export const lengthOf = ({ start, end }: Span) => (end - start) / MIN;
