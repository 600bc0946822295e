// What goes on in the list of the day. It outlives the screen.

import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { createStore } from 'zustand/vanilla';
import { useSelected } from '#/state/useSelected';

interface TodayState {
  /** A todo that couldn't be saved and that is back in the line, with what the line can't show. */
  returned: { input: TodoInput; why: string } | null;
  isPlanning: boolean;
  /** The todo whose row is drawn aside, by id. */
  aside: string | null;
}

const START: TodayState = { returned: null, isPlanning: false, aside: null };

const store = createStore<TodayState>(() => START);

export const getToday = store.getState;
export const setToday = (change: Partial<TodayState>) => store.setState(change);
export const useTodayState = <T>(select: (state: TodayState) => T): T => useSelected(store, select);

/** The account has ended. */
export const resetToday = () => store.setState(START, true);
