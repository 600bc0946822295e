import { toMs } from '@ruvo/client/time-values';

const DAY_MS = 86_400_000;

export interface DateGroup<T> {
  title: string;
  data: T[];
}

/** The items by day, in the order given; a day without any is left out. */
export function dateGroups<T>(items: T[], timeOf: (item: T) => unknown, now = Date.now()): DateGroup<T>[] {
  const today = new Date(now).setHours(0, 0, 0, 0);
  const groups = [
    { title: 'Today', from: today },
    { title: 'Yesterday', from: today - DAY_MS },
    { title: 'Previous 7 days', from: today - 7 * DAY_MS },
    { title: 'Older', from: Number.NEGATIVE_INFINITY },
  ].map((group) => ({ ...group, data: [] as T[] }));
  for (const item of items) {
    const time = toMs(timeOf(item));
    groups.find(({ from }) => time >= from)?.data.push(item);
  }
  return groups.filter(({ data }) => data.length > 0).map(({ title, data }) => ({ title, data }));
}
