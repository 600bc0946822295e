import { startOfDay } from '@ruvo/client/time/days';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { clock } from '#/platform/clock';
import { getCalendar, useCalendar } from './calendar-state';

/** The midnight with which this day began. */
export const useToday = () => useEachSecond(true, startOfDay);

/** The day around which the calendar shows its days. */
export const shownDay = () => getCalendar().anchor ?? startOfDay(clock.now());

export function useShownDay(): number {
  const today = useToday();
  return useCalendar(({ anchor }) => anchor) ?? today;
}
