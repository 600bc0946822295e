import { toMs } from '@ruvo/client/time-values';

export interface DateGroup<T> {
  title: string;
  data: T[];
}

/** The items by day, in the order given; a day without any is left out. */
export function dateGroups<T>(items: T[], timeOf: (item: T) => unknown, now = Date.now()): DateGroup<T>[] {
  const groups = [
    { title: 'Today', from: midnight(now, 0) },
    { title: 'Yesterday', from: midnight(now, 1) },
    { title: 'Previous 7 days', from: midnight(now, 7) },
    { title: 'Older', from: Number.NEGATIVE_INFINITY },
  ].map((group) => ({ ...group, data: [] as T[] }));
  for (const item of items) {
    const time = toMs(timeOf(item));
    groups.find(({ from }) => time >= from)?.data.push(item);
  }
  return groups.filter(({ data }) => data.length > 0).map(({ title, data }) => ({ title, data }));
}

/** The midnight that began the day so many days ago. Days on which clocks change are longer or shorter. */
function midnight(now: number, daysAgo: number): number {
  const day = new Date(now);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - daysAgo).getTime();
}
