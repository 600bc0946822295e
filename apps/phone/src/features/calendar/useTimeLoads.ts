import type { ViewRange } from '@ruvo/client/time/calendar-views';
import { useEffect } from 'react';
import { loadStatus, loadTodos, setView } from '#/features/time/time-loads';

/** Loads what the tab shows. */
export function useTimeLoads({ from, to }: ViewRange) {
  useEffect(() => {
    void loadStatus();
    void loadTodos();
  }, []);
  useEffect(() => setView(from, to), [from, to]);
}
