// What a time tool has brought back, as unsure as anything from outside.

import { fromDayKey } from '@ruvo/client/time/days';
import { fmtDatedDay, fmtTime, fmtTimeRange } from '@ruvo/client/time/time-formats';
import { isPlainRecord, isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { joined } from '#/i18n/joined';
import { clock } from '#/platform/clock';

export const recordsIn = (value: unknown): JsonRecord[] => listOf(value).filter(isPlainRecord);

/** How many there are with those that it doesn't list. */
export const countWith = (listed: readonly unknown[], more: unknown) =>
  listed.length + (typeof more === 'number' && more > 0 ? Math.floor(more) : 0);

/** "YYYY-MM-DD" is a day wherever the device is. */
export const timeOf = (text: string) => (text.length === 10 ? fromDayKey(text) : Date.parse(text));

export const isTime = (value: unknown): value is string => isText(value) && !Number.isNaN(timeOf(value));

/** More than a day. */
export const isMoment = (value: unknown): value is string => isTime(value) && value.length > 10;

export interface Span {
  start: string;
  end: string;
}

export const isSpan = (record: JsonRecord): record is JsonRecord & Span =>
  isTime(record.start) && isTime(record.end);

export const dayText = (time: string) => fmtDatedDay(timeOf(time), clock.now(), 'short');

/** Of times that can't be chosen any more. */
export const ALL_OVER = 'These times have passed.';

export const spanText = ({ start, end }: Span) =>
  joined(dayText(start), fmtTimeRange(timeOf(start), timeOf(end)));

interface When {
  start?: string;
  end?: string;
  allDay: boolean;
}

/** When an event is, in words; empty as long as nobody knows. */
export function eventTimeText({ start, end, allDay }: When): string {
  if (!isTime(start)) return '';
  if (allDay) return dayText(start);
  return isTime(end) ? spanText({ start, end }) : joined(dayText(start), fmtTime(timeOf(start)));
}
