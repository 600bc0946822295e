import { createStore } from 'zustand/vanilla';
import { useSelected } from '#/state/useSelected';

/** A stretch of time that is proposed for something. It stands in the calendar until the user decides. */
export interface SuggestedTime {
  id: string;
  title: string;
  start: string;
  end: string;
  /** "plan_day" for what planning the day proposes. */
  source: string;
  todoId?: string;
  reason?: string;
}

const store = createStore<readonly SuggestedTime[]>(() => []);

export const suggestedTimes = store.getState;
export const suggestTimes = (times: readonly SuggestedTime[]) => store.setState(times, true);
export const useSuggestedTimes = <T>(select: (times: readonly SuggestedTime[]) => T): T =>
  useSelected(store, select);
