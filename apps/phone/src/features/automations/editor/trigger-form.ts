// A schedule as people set it, and the trigger that it stands for.

import { addDays, atMinutes, DAY_MIN, dayKey, fromDayKey, minutesOfDay } from '@ruvo/client/time/days';
import { readSimpleCron } from '@ruvo/client/time/simple-cron';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { clamp } from '@ruvo/protocol/values/clamp';
import { PRODUCT_PAGE } from '#/features/automations/templates';
import { deviceZone } from '#/features/time/device-zone';
import { readAmount } from '#/i18n/read-amount';
import { pageLink } from './page-link';

type Of<Type extends Trigger['type']> = Extract<Trigger, { type: Type }>;
type Place = Of<'location'>['place'];

export interface TriggerForm {
  /** "other" is a trigger that this form can't show. */
  mode: 'once' | 'daily' | 'weekdays' | 'weekly' | 'every' | 'location' | 'price' | 'other';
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
  /** Of something whose price is watched, as they are typed. */
  page: string;
  price: string;
}

export interface TriggerFormProps {
  form: TriggerForm;
  onChange: (change: Partial<TriggerForm>) => void;
}

const defaults = (now: number): TriggerForm => ({
  mode: 'daily',
  day: dayKey(now),
  timeMin: 9 * 60,
  everyN: 1,
  everyUnit: 'hour',
  weekday: 1,
  place: null,
  on: 'arrive',
  page: '',
  price: '',
});

const wholeMinutes = (time: number) => Math.floor(minutesOfDay(time));

/** Without a trigger it is a single run, half an hour from now. */
export function formOf(trigger: Trigger | null, now: number): TriggerForm {
  const form = defaults(now);
  switch (trigger?.type) {
    case undefined: {
      // Late in the evening, that is tomorrow.
      const soon = atMinutes(now, Math.ceil((wholeMinutes(now) + 30) / 15) * 15);
      return { ...form, mode: 'once', day: dayKey(soon), timeMin: wholeMinutes(soon) };
    }
    case 'at': {
      const at = Date.parse(trigger.at);
      return { ...form, mode: 'once', day: dayKey(at), timeMin: wholeMinutes(at) };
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
    case 'web_change': {
      const { url, priceBelow, selector, contains } = trigger;
      const price = String(priceBelow);
      if (selector || contains || !pageLink(url) || !readAmount(price)) return { ...form, mode: 'other' };
      // The template's page is only an example.
      return { ...form, mode: 'price', page: url === PRODUCT_PAGE ? '' : url, price };
    }
    default:
      return { ...form, mode: 'other' };
  }
}

function readCron(cron: string): Partial<TriggerForm> {
  const daily = readSimpleCron(cron);
  if (!daily) return { mode: 'other' };
  const { timeMin, days } = daily;
  if (typeof days === 'number') return { mode: 'weekly', timeMin, weekday: days };
  return { mode: days === 'all' ? 'daily' : 'weekdays', timeMin };
}

/** Null while a place or a page is missing. What the form doesn't show stays as `before` has it. */
export function triggerOf(form: TriggerForm, before: Trigger | null): Trigger | null {
  const built = build(form);
  if (form.mode === 'other') return before;
  if (!built) return null;
  // The time of a single run is shown by the clocks here, and stays that.
  const tz = (before?.type === 'at' ? undefined : before?.tz) ?? deviceZone();
  return before?.type === built.type ? ({ ...before, ...built, tz } as Trigger) : { ...built, tz };
}

function build(form: TriggerForm): Trigger | null {
  const { mode, day, timeMin, everyN, everyUnit, weekday, place, on } = form;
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
    case 'price': {
      const [url, priceBelow] = [pageLink(form.page), readAmount(form.price)];
      // How often somebody looks stays as it was.
      return url && priceBelow ? ({ type: 'web_change', url, priceBelow } as Trigger) : null;
    }
    case 'other':
      return null;
  }
}

type Step = 1 | -1;

/** Past midnight it begins anew. */
export const stepTime = ({ timeMin }: TriggerForm, step: Step) => ({
  timeMin: (timeMin + 15 * step + DAY_MIN) % DAY_MIN,
});

export const stepInterval = ({ everyN, everyUnit }: TriggerForm, step: Step) => ({
  everyN: everyUnit === 'hour' ? clamp(everyN + step, 1, 744) : clamp(everyN + 5 * step, 1, 59),
});

/** Today and the six days after. */
export const daysAhead = (now: number) => Array.from({ length: 7 }, (_, days) => addDays(now, days));
