// Repeating events: each of a row may go by the row's id and its own first start.

import type { CalendarEvent } from '@ruvo/protocol/time/calendar';

export const instanceId = (masterId: string, originalStart: string) => `${masterId}~${originalStart}`;

export function parseInstanceId(id: string): { masterId: string; originalStart: string } | null {
  const at = id.indexOf('~');
  if (at < 1 || at === id.length - 1) return null;
  return { masterId: id.slice(0, at), originalStart: id.slice(at + 1) };
}

type Repeating = Pick<CalendarEvent, 'id' | 'recurringEventId' | 'recurrence'>;

export const isRecurring = ({ id, recurringEventId, recurrence }: Repeating) =>
  !!recurringEventId || (recurrence ?? []).length > 0 || parseInstanceId(id) !== null;

export const seriesOf = ({
  id,
  recurringEventId,
}: Pick<Repeating, 'id' | 'recurringEventId'>): string | null =>
  recurringEventId ?? parseInstanceId(id)?.masterId ?? null;
