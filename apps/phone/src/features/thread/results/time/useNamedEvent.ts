import { parseInstanceId } from '@ruvo/client/time/event-series';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { useEffect, useState } from 'react';
import { areLoaded, useCalendarNews } from '#/features/time/event-windows';
import { eventById, events } from '#/features/time/events';
import { eventOrSeries } from '#/features/time/read-events';
import { onceAnswered } from '#/state/connection/sure';

/** The event that has this id, or had it when a card was made. Null once it is gone; undefined while nobody knows. */
export function useNamedEvent(id: string | undefined): CalendarEvent | null | undefined {
  const event = events.useRow(id);
  const [found, setFound] = useState<CalendarEvent | null>();
  const isMissing = !event;
  const news = useCalendarNews();
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each news, it may be another one.
  useEffect(() => {
    if (!id) return;
    // What the phone has kept of it may be old.
    if (!isMissing) return isUpToDate(id) ? undefined : events.hearOf(id);
    let isOver = false;
    onceAnswered(() => lookFor(id)).then(
      (now) => isOver || setFound(now),
      () => {},
    );
    return () => {
      isOver = true;
    };
  }, [id, isMissing, news]);
  return event ?? found;
}

function isUpToDate(id: string): boolean {
  const { start = '', end = '' } = events.find(id) ?? {};
  return areLoaded(Date.parse(start), Date.parse(end));
}

async function lookFor(id: string): Promise<CalendarEvent | null | undefined> {
  const event = await eventById(id);
  if (event) return event;
  // Where its row is still there, it may be any of them.
  return (await eventOrSeries(parseInstanceId(id)?.masterId ?? id)) ? undefined : null;
}
