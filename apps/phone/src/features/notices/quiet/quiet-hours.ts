// The hours of the day in which whatever isn't urgent waits. They belong to this phone, and go by its clock.

import { addDays, atMinutes, DAY_MIN, MIN } from '@ruvo/client/time/days';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { devicePref } from '#/state/storage/device-pref';

export interface QuietHours {
  enabled: boolean;
  /** Minutes after midnight. From a later start to an earlier end they last over night. */
  startMin: number;
  endMin: number;
}

export const DEFAULT_QUIET: QuietHours = { enabled: false, startMin: 22 * 60, endMin: 7 * 60 };

export function parseQuiet(stored: unknown): QuietHours {
  const { enabled, startMin, endMin } = recordOf(stored);
  return {
    enabled: enabled === true,
    startMin: minuteIn(startMin) ?? DEFAULT_QUIET.startMin,
    endMin: minuteIn(endMin) ?? DEFAULT_QUIET.endMin,
  };
}

const minuteIn = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value)
    ? Math.min(DAY_MIN - 1, Math.max(0, Math.round(value)))
    : null;

export const quietPrefs = devicePref('ostrel.quiet.v1', parseQuiet);

const minuteOf = (moment: Date) => moment.getHours() * 60 + moment.getMinutes();

export function inQuietHours(moment: Date, { enabled, startMin, endMin }: QuietHours): boolean {
  const minute = minuteOf(moment);
  if (!enabled || startMin === endMin) return false;
  return startMin < endMin ? startMin <= minute && minute < endMin : startMin <= minute || minute < endMin;
}

/** When the quiet period that the moment lies in is over; the moment itself outside of one. */
export function quietEnd(moment: Date, quiet: QuietHours): Date {
  if (!inQuietHours(moment, quiet)) return moment;
  const isTomorrow = quiet.endMin <= minuteOf(moment);
  const end = new Date(atMinutes(addDays(moment, isTomorrow ? 1 : 0), quiet.endMin));
  // When clocks are set back, an hour comes twice.
  if (end <= moment) end.setTime(+end + (moment.getTimezoneOffset() - end.getTimezoneOffset()) * MIN);
  // Clocks that go forward may leave out the end, and are past it at once.
  while (!inQuietHours(new Date(+end - MIN), quiet)) end.setTime(+end - MIN);
  return end;
}

const URGENT = ['approval', 'payment', 'security'];
export const isUrgent = (kind: string) => URGENT.includes(kind);

/** Whether something may be shown now. If not, when. */
export function decide(
  kind: string,
  moment: Date,
  quiet: QuietHours,
): { deliver: true } | { deliver: false; releaseAt: number } {
  if (isUrgent(kind) || !inQuietHours(moment, quiet)) return { deliver: true };
  return { deliver: false, releaseAt: quietEnd(moment, quiet).getTime() };
}

/** Another time of day, over midnight if need be. */
export const stepMinutes = (minutes: number, step: number) =>
  (((minutes + step) % DAY_MIN) + DAY_MIN) % DAY_MIN;
