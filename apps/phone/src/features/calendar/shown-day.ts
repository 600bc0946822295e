import { fromDayKey, startOfDay } from '@ruvo/client/time/days';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { clock } from '#/platform/clock';
import { getCalendar, useCalendar } from './calendar-state';

/** The midnight with which this day began. */
export const useToday = () => useEachSecond(true, startOfDay);

/** The day around which the calendar shows its days. */
export function shownDay(): number {
  const { anchor } = getCalendar();
  return anchor === null ? startOfDay(clock.now()) : fromDayKey(anchor);
}

/** Changes with the time zone, too. */
export function useShownDay(): number {
  useCalendar(({ anchor }) => anchor);
  return useEachSecond(true, shownDay);
}
