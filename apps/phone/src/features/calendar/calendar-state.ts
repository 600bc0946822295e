// What the calendar shows, and what is written into it. It outlives the screen, which is built anew when the colours change.

import type { CalendarView } from '@ruvo/client/time/calendar-views';
import { createStore } from 'zustand/vanilla';
import { useSelected } from '#/state/useSelected';

interface CalendarState {
  mode: 'today' | 'calendar';
  view: CalendarView;
  /** "YYYY-MM-DD", in whichever time zone that is by now. Null for today. */
  anchor: string | null;
  /** What the days are to show once, wherever they are scrolled to. */
  sought: Sought | null;
  isParsing: boolean;
}

interface Sought {
  time: number;
  /** Then its hour doesn't matter. */
  allDay: boolean;
}

const START: CalendarState = {
  mode: 'calendar',
  view: '3day',
  anchor: null,
  sought: null,
  isParsing: false,
};

const store = createStore<CalendarState>(() => START);

export const getCalendar = store.getState;

export const setCalendar = (change: Partial<CalendarState>) => store.setState(change);

export const useCalendar = <T>(select: (state: CalendarState) => T): T => useSelected(store, select);

/** The account has ended. */
export const resetCalendar = () => store.setState(START, true);
