import { toMs } from '@ruvo/client/time-values';

interface DateGroup<T> {
  title: string;
  data: T[];
}

/** Groups the items by day. They keep their order, and empty groups are left out. */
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

/** When the day began that was so many days ago. Counting hours back would go wrong when clocks change. */
function midnight(now: number, daysAgo: number): number {
  const day = new Date(now);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - daysAgo).getTime();
}
