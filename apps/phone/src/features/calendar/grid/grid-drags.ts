// What a finger on the grid means. Lengths are in points.

import { addDays, addMinutes, atMinutes, DAY_MIN, hmToMin, MIN } from '@ruvo/client/time/days';
import { createRange, resizeTo, SNAP_MIN, snap } from '@ruvo/client/time/event-drags';
import { clamp } from '@ruvo/protocol/values/clamp';

/** The height of an hour. */
export const HOUR_PX = 52;
/** The width of the column with the hours. */
export const GUTTER = 48;
export const GRID_HEIGHT = 24 * HOUR_PX;
/** Room for the upper half of what stands on the first line. */
export const GRID_TOP = 6;

/** How long an event is that somebody asks for with a tap. */
const TAP_MIN = 30;

export interface Span {
  start: number;
  end: number;
}

/** The grid's columns. */
export interface Columns {
  days: readonly number[];
  colW: number;
}

export const yOf = (minutes: number) => (minutes / 60) * HOUR_PX;
export const minutesAt = (y: number) => (y / HOUR_PX) * 60;

export const snapMin = (minutes: number) => clamp(snap(minutes), 0, DAY_MIN);
/** The quarter of an hour in which a touch lies. */
export const stepAt = (minutes: number) =>
  clamp(Math.floor(minutes / SNAP_MIN) * SNAP_MIN, 0, DAY_MIN - SNAP_MIN);

/** `x` runs from the side on which the hours stand. */
export const columnAt = (x: number, { days, colW }: Columns) =>
  clamp(Math.floor((x - GUTTER) / colW), 0, days.length - 1);

/** By the clock on the wall: on some days an hour is missing. */
export function newSpan(day: number, fromMin: number, toMin: number): Span {
  const { startMin, endMin } = createRange(fromMin, toMin, TAP_MIN);
  return { start: atMinutes(day, startMin), end: atMinutes(day, endMin) };
}

/** How far a finger has moved something, in whole steps. */
interface Shift {
  days: number;
  minutes: number;
}

interface Place {
  colW: number;
  dayIndex: number;
  dayCount: number;
}

/** It stays on the days that are shown. */
export const shiftOf = (dx: number, dy: number, { colW, dayIndex, dayCount }: Place): Shift => ({
  days: clamp(Math.round(dx / colW), -dayIndex, dayCount - 1 - dayIndex),
  minutes: clamp(snap(minutesAt(dy)), -DAY_MIN, DAY_MIN),
});

/** Null when nothing has moved. */
export function commitMove({ start, end }: Span, { days, minutes }: Shift): Span | null {
  if (!days && !minutes) return null;
  const moved = addMinutes(addDays(start, days), minutes);
  return { start: moved, end: moved + end - start };
}

export function commitResize({ start, end }: Span, dy: number): Span | null {
  const minutes = snap(minutesAt(dy));
  return minutes ? { start, end: resizeTo(start, minutes, end) } : null;
}

/** The least height of a block that somebody makes shorter. */
const SHORTEST = 16;

/** How much taller a block is drawn while somebody pulls at its end. */
export const stretchOf = (dy: number, height: number) =>
  Math.max(yOf(snap(minutesAt(dy))), SHORTEST - height);

const MOST_HOURS_BEFORE_NOW = 1.5;
const EIGHT = 8 * 60;

/** How far the grid is scrolled at first: to what comes next today, else to the morning. */
export function firstScroll(days: readonly number[], now: number, workStart: string): number {
  const today = days.find((day) => now >= day && now < addDays(day, 1));
  if (today === undefined) return yOf(Math.max(0, hmToMin(workStart, EIGHT) - 30));
  const minutes = new Date(now).getHours() * 60 + new Date(now).getMinutes();
  return yOf(Math.max(0, minutes - MOST_HOURS_BEFORE_NOW * 60));
}

export const lengthOf = ({ start, end }: Span) => (end - start) / MIN;
