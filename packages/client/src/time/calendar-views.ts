import { addDays, addMonths, dayAfter, startOfDay, startOfMonth, startOfWeek, type Time } from './days';

export const CAL_VIEWS = ['day', '3day', 'week', 'month', 'agenda'] as const;
export type CalendarView = (typeof CAL_VIEWS)[number];

export interface ViewRange {
  /** The midnights with which its days begin. */
  days: number[];
  from: number;
  /** When the last one ends. */
  to: number;
}

/** The days that a view shows around a time. `weekStart` is 0 for Sunday. */
export function viewRange(view: CalendarView, anchor: Time, weekStart: number): ViewRange {
  const day = startOfDay(anchor);
  switch (view) {
    case 'day':
      return range(day, 1);
    case '3day':
      return range(day, 3);
    case 'week':
      return range(startOfWeek(day, weekStart), 7);
    case 'month':
      return range(startOfWeek(startOfMonth(day), weekStart), 42);
    case 'agenda':
      return range(day, 30);
  }
}

function range(from: number, count: number): ViewRange {
  const days = Array.from({ length: count }, (_, i) => dayAfter(from, i));
  return { days, from, to: dayAfter(from, count) };
}

export const monthGrid = (anchor: Time, weekStart: number) => viewRange('month', anchor, weekStart).days;

const STEPS = { day: 1, '3day': 3, week: 7, agenda: 14 };

/** Turns `n` pages on. */
export const shiftAnchor = (view: CalendarView, anchor: Time, n: number) =>
  view === 'month' ? addMonths(anchor, n) : addDays(anchor, STEPS[view] * n);
