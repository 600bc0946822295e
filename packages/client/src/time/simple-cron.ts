/** A time of day, and the days on which it counts. */
interface DailyTime {
  /** After midnight. */
  timeMin: number;
  /** A single one is told by its number; 0 is Sunday. */
  days: 'all' | 'weekdays' | number;
}

const SIMPLE = /^(\d{1,2}) (\d{1,2}) \* \* (\*|1-5|\d)$/;

/** Null for a schedule that takes more to say. */
export function readSimpleCron(cron: string): DailyTime | null {
  const [, minute, hour, days] = SIMPLE.exec(cron.trim()) ?? [];
  if (!days) return null;
  const timeMin = Number(hour) * 60 + Number(minute);
  if (days === '*') return { timeMin, days: 'all' };
  return { timeMin, days: days === '1-5' ? 'weekdays' : Number(days) % 7 };
}
