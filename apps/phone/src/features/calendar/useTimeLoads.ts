import type { ViewRange } from '@ruvo/client/time/calendar-views';
import { useEffect } from 'react';
import { calendarStatus } from '#/features/time/calendar-status';
import { setView } from '#/features/time/events';
import { todos } from '#/features/time/todos';

/** Loads what the tab shows. */
export function useTimeLoads({ from, to }: ViewRange) {
  useEffect(() => {
    void calendarStatus.reload();
    void todos.reload();
  }, []);
  useEffect(() => setView(from, to), [from, to]);
}
