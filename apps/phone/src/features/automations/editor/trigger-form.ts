// A schedule as people set it, and the trigger that it stands for.

import { addDays, atMinutes, DAY_MIN, dayKey, fromDayKey, minutesOfDay } from '@ruvo/client/time/days';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { deviceZone } from '#/features/time/device-zone';

type Of<Type extends Trigger['type']> = Extract<Trigger, { type: Type }>;
export type Place = Of<'location'>['place'];

export interface TriggerForm {
  /** "other" is a trigger that this form can't show. */
  mode: 'once' | 'daily' | 'weekdays' | 'weekly' | 'every' | 'location' | 'other';
  /** Of a single run: "YYYY-MM-DD". */
  day: string;
  /** After midnight. */
  timeMin: number;
  everyN: number;
  everyUnit: 'min' | 'hour';
  /** 0 is Sunday. */
  weekday: number;
  place: Place | null;
  on: 'arrive' | 'leave';
}

const LATEST = 23 * 60 + 45;

const defaults = (now: number): TriggerForm => ({
  mode: 'daily',
  day: dayKey(now),
  timeMin: 9 * 60,
  everyN: 1,
  everyUnit: 'hour',
  weekday: 1,
  place: null,
  on: 'arrive',
});

const wholeMinutes = (time: number) => Math.floor(minutesOfDay(time));

/** Without a trigger it is a single run, half an hour from now. */
export function formOf(trigger: Trigger | null, now: number): TriggerForm {
  const form = defaults(now);
  switch (trigger?.type) {
    case undefined: {
      const soon = Math.ceil((wholeMinutes(now) + 30) / 15) * 15;
      return { ...form, mode: 'once', timeMin: Math.min(LATEST, soon) };
    }
    case 'at': {
      const at = Date.parse(trigger.at);
      return { ...form, mode: 'once', day: dayKey(Math.max(at, now)), timeMin: wholeMinutes(at) };
    }
    case 'every': {
      const { minutes } = trigger;
      return minutes % 60 === 0
        ? { ...form, mode: 'every', everyN: minutes / 60 }
        : { ...form, mode: 'every', everyN: minutes, everyUnit: 'min' };
    }
    case 'cron':
      return { ...form, ...readCron(trigger.cron) };
    case 'location':
      return { ...form, mode: 'location', place: { ...trigger.place }, on: trigger.on };
    default:
      return { ...form, mode: 'other' };
  }
}

const SIMPLE_CRON = /^(\d{1,2}) (\d{1,2}) \* \* (\*|1-5|\d)$/;

function readCron(cron: string): Partial<TriggerForm> {
  const [, minute, hour, days] = SIMPLE_CRON.exec(cron.trim()) ?? [];
  if (!days) return { mode: 'other' };
  const timeMin = Number(hour) * 60 + Number(minute);
  if (days === '*') return { mode: 'daily', timeMin };
  return days === '1-5'
    ? { mode: 'weekdays', timeMin }
    : { mode: 'weekly', timeMin, weekday: Number(days) % 7 };
}

/** Null while there is no place. What the form doesn't show stays as `before` has it. */
export function triggerOf(form: TriggerForm, before: Trigger | null): Trigger | null {
  const built = build(form);
  if (form.mode === 'other') return before;
  if (!built) return null;
  const tz = before?.tz ?? deviceZone();
  return before?.type === built.type ? ({ ...before, ...built, tz } as Trigger) : { ...built, tz };
}

function build({ mode, day, timeMin, everyN, everyUnit, weekday, place, on }: TriggerForm): Trigger | null {
  const cron = (days: string) =>
    ({ type: 'cron', cron: `${timeMin % 60} ${Math.floor(timeMin / 60)} * * ${days}` }) as const;
  switch (mode) {
    case 'once':
      return { type: 'at', at: new Date(atMinutes(fromDayKey(day), timeMin)).toISOString() };
    case 'every':
      return { type: 'every', minutes: Math.max(1, everyUnit === 'hour' ? everyN * 60 : everyN) };
    case 'daily':
      return cron('*');
    case 'weekdays':
      return cron('1-5');
    case 'weekly':
      return cron(String(weekday));
    case 'location':
      return place && { type: 'location', place, on };
    case 'other':
      return null;
  }
}

type Step = 1 | -1;

/** Past midnight it begins anew. */
export const stepTime = ({ timeMin }: TriggerForm, step: Step) => ({
  timeMin: (timeMin + 15 * step + DAY_MIN) % DAY_MIN,
});

const clamp = (value: number, most: number) => Math.min(most, Math.max(1, value));

export const stepInterval = ({ everyN, everyUnit }: TriggerForm, step: Step) => ({
  everyN: everyUnit === 'hour' ? clamp(everyN + step, 744) : clamp(everyN + 5 * step, 59),
});

/** Today and the six days after. */
export const daysAhead = (now: number) => Array.from({ length: 7 }, (_, days) => addDays(now, days));
