// When an automation will fire, worked out on this device and in its own time zone: for a look before it is saved.

import type { Trigger } from '@ruvo/protocol/time/triggers';

const ITEM = /^(?:\*|(\d+)(?:-(\d+))?)(?:\/(\d+))?$/;

/** The values that a field allows; null for "*", which allows all and restricts nothing. */
export function cronField(field: string, min: number, max: number): ReadonlySet<number> | null {
  if (field === '*') return null;
  const values = new Set<number>();
  for (const item of field.split(',')) {
    const match = ITEM.exec(item);
    if (!match) return new Set();
    const [, first, last, step] = match;
    const start = first === undefined ? min : Number(first);
    const isOpen = first === undefined || step !== undefined;
    const end = last === undefined ? (isOpen ? max : start) : Number(last);
    const by = Math.max(1, Number(step ?? 1));
    // Sunday is 0 and 7. No field has more than a hundred values.
    for (let value = start; value <= Math.min(end, 100); value += by) {
      values.add(max === 6 && value === 7 ? 0 : value);
    }
  }
  return values;
}

const allows = (field: ReadonlySet<number> | null, value: number) => !field || field.has(value);
const DAY_MS = 86_400_000;

/** The next times, in epoch milliseconds. */
export function nextCronRuns(cron: string, from: number, count = 5, horizonDays = 400): number[] {
  const fields = cron.trim().split(/\s+/);
  if (fields.length !== 5) return [];
  const [minutes, hours, days, months, weekdays] = [
    [0, 59],
    [0, 23],
    [1, 31],
    [1, 12],
    [0, 6],
  ].map(([min = 0, max = 0], at) => cronField(fields[at] ?? '', min, max)) as ReturnType<typeof cronField>[];
  const isDay = (time: Date) => {
    if (!allows(months ?? null, time.getMonth() + 1)) return false;
    const [day, weekday] = [allows(days ?? null, time.getDate()), allows(weekdays ?? null, time.getDay())];
    return days && weekdays ? day || weekday : day && weekday;
  };

  const runs: number[] = [];
  const end = from + horizonDays * DAY_MS;
  const time = new Date(from);
  time.setSeconds(0, 0);
  let next = time.getTime() + 60_000;
  while (runs.length < count && next < end) {
    time.setTime(next);
    if (!isDay(time)) {
      time.setHours(24, 0, 0, 0);
      // Where clocks go forward at midnight, the day begins later.
      next = Math.max(time.getTime(), next + 60_000);
    } else if (!allows(hours ?? null, time.getHours())) {
      next += (60 - time.getMinutes()) * 60_000;
    } else {
      if (allows(minutes ?? null, time.getMinutes())) runs.push(next);
      next += 60_000;
    }
  }
  return runs;
}

/** Empty for triggers whose next time only the service knows. */
export function nextTriggerRuns(trigger: Trigger, now = Date.now(), count = 5): number[] {
  switch (trigger.type) {
    case 'at':
      return [Date.parse(trigger.at)].filter((time) => time > now);
    case 'every': {
      const step = trigger.minutes * 60_000;
      const base = trigger.startAt ? Date.parse(trigger.startAt) : now;
      const first = base + Math.max(0, Math.ceil((now - base) / step)) * step;
      return Array.from({ length: count }, (_, i) => first + i * step).filter((time) => time > now);
    }
    case 'cron':
      return nextCronRuns(trigger.cron, now, count);
    default:
      return [];
  }
}
