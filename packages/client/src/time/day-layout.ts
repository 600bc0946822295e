// Where events stand in the calendar: side by side within a day, and in rows above the days that they cover.

import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import {
  addDays,
  addMinutes,
  DAY_MIN,
  dayAfter,
  dayKey,
  fromDayKey,
  MIN,
  minutesOfDay,
  startOfDay,
} from './days';
import { MIN_DURATION } from './event-drags';

/** Times are epoch milliseconds. */
export interface Placed {
  id: string;
  start: number;
  end: number;
}

type Spanning = Pick<CalendarEvent, 'start' | 'end' | 'allDay' | 'startDate' | 'endDate'>;

export function eventSpan({ start, end, allDay, startDate, endDate }: Spanning): {
  start: number;
  end: number;
} {
  const [from, to] = [Date.parse(start), Date.parse(end)];
  if (!allDay) return { start: from, end: to };
  const first = startDate ? fromDayKey(startDate) : startOfDay(from);
  const last = endDate ? fromDayKey(endDate) : startOfDay(to);
  return { start: first, end: Math.max(last, dayAfter(first)) };
}

/** What lasts a day stands above the grid. */
export const inAllDayLane = (event: Spanning, { start, end } = eventSpan(event)): boolean =>
  event.allDay || end >= addDays(start, 1);

export interface DaySegment<Item extends Placed> {
  item: Item;
  day: string;
  startMin: number;
  endMin: number;
  startsBefore: boolean;
  endsAfter: boolean;
}

interface DaySpan {
  key: string;
  from: number;
  to: number;
  /** Minutes on the clock at a time of that day. */
  minutesAt: (time: number) => number;
}

const spansOfDays = new WeakMap<readonly number[], DaySpan[]>();

/** Asking a calendar takes long, and all events of a view ask for the same days. */
function spansOf(days: readonly number[]): DaySpan[] {
  const known = spansOfDays.get(days);
  if (known) return known;
  const spans = days.map((day) => {
    const [from, to] = [startOfDay(day), dayAfter(day)];
    const isEven = to - from === DAY_MIN * MIN;
    return {
      key: dayKey(day),
      from,
      to,
      minutesAt: isEven ? (time: number) => (time - from) / MIN : minutesOfDay,
    };
  });
  spansOfDays.set(days, spans);
  return spans;
}

/** The pieces of an item on the given days. */
export function daySegments<Item extends Placed>(item: Item, days: readonly number[]): DaySegment<Item>[] {
  const { start, end } = item;
  const segments: DaySegment<Item>[] = [];
  for (const { key, from, to, minutesAt } of spansOf(days)) {
    // One without a length belongs to the day in which it lies.
    if (start >= to || (end <= from && !(start === end && start >= from))) continue;
    const drawnEnd = Math.min(to, Math.max(end, addMinutes(start, MIN_DURATION)));
    const startMin = start <= from ? 0 : minutesAt(start);
    const endMin = drawnEnd === to ? DAY_MIN : minutesAt(drawnEnd);
    segments.push({
      item,
      day: key,
      startMin,
      // When clocks go back, it may end earlier than it began.
      endMin: endMin > startMin ? endMin : Math.min(DAY_MIN, startMin + MIN_DURATION),
      startsBefore: start < from,
      endsAfter: end > to,
    });
  }
  return segments;
}

export interface Column {
  id: string;
  col: number;
  /** So many columns stand side by side there. */
  cols: number;
  /** So many of them it may cover. */
  span: number;
}

/** The longer ones come before those that begin with them. */
export const byPlace = (a: Placed, b: Placed) =>
  a.start - b.start || b.end - a.end || (a.id < b.id ? -1 : Number(a.id > b.id));

const overlap = (a: Placed, b: Placed) => a.start < b.end && a.end > b.start;

/** Places what overlaps side by side. */
export function layoutColumns(items: readonly Placed[], minDurationMin = MIN_DURATION): Map<string, Column> {
  const placed = new Map<string, Column>();
  let columns: Placed[][] = [];
  let clusterEnd = Number.NEGATIVE_INFINITY;
  const settle = () => {
    for (const [col, column] of columns.entries()) {
      for (const item of column) {
        const blocked = columns.findIndex(
          (others, at) => at > col && others.some((other) => overlap(other, item)),
        );
        const span = (blocked < 0 ? columns.length : blocked) - col;
        placed.set(item.id, { id: item.id, col, cols: columns.length, span });
      }
    }
  };
  const drawn = items.map(({ id, start, end }) => ({
    id,
    start,
    end: Math.max(end, addMinutes(start, minDurationMin)),
  }));
  for (const item of drawn.sort(byPlace)) {
    if (item.start >= clusterEnd) {
      settle();
      columns = [];
      clusterEnd = Number.NEGATIVE_INFINITY;
    }
    const column = columns.find((others) => (others.at(-1)?.end ?? 0) <= item.start);
    if (column) column.push(item);
    else columns.push([item]);
    clusterEnd = Math.max(clusterEnd, item.end);
  }
  settle();
  return placed;
}

/** The ids of those that overlap another. */
export function conflictIds(items: readonly Placed[]): Set<string> {
  const ids = new Set<string>();
  let active: Placed[] = [];
  for (const item of [...items].sort((a, b) => a.start - b.start)) {
    active = active.filter(({ end }) => end > item.start);
    for (const other of active) if (overlap(item, other)) ids.add(item.id).add(other.id);
    active.push(item);
  }
  return ids;
}

export interface LaneRow<Item extends Placed> {
  item: Item;
  /** The first and the last of the days that it covers. */
  startCol: number;
  endCol: number;
  row: number;
}

/** Places what lasts for days in rows above them. */
export function laneRows<Item extends Placed>(
  items: readonly Item[],
  days: readonly number[],
): LaneRow<Item>[] {
  const starts = days.map(startOfDay);
  const [from, last] = [starts[0], starts.at(-1)];
  if (from === undefined || last === undefined) return [];
  const to = dayAfter(last);
  const colAt = (time: number) =>
    Math.max(
      0,
      starts.findLastIndex((start) => start <= time),
    );
  const rowEnds: number[] = [];
  return items
    .filter(({ start, end }) => end > from && start < to)
    .sort((a, b) => a.start - b.start || b.end - b.start - (a.end - a.start) || byPlace(a, b))
    .map((item) => {
      const startCol = colAt(Math.max(item.start, from));
      const endCol = colAt(Math.min(item.end, to) - 1);
      const free = rowEnds.findIndex((end) => end < startCol);
      const row = free < 0 ? rowEnds.length : free;
      rowEnds[row] = endCol;
      return { item, startCol, endCol, row };
    });
}
