/*
 * Lays out a month of 1,000 made-up events and compares that with merely parsing their times. The
 * events are made once, from a fixed seed, so every round works on the same ones. `run` filters
 * them with `visibleEvents` and passes the rest to `layOutEvents`.
 */
import { viewRange } from '@ruvo/client/time/calendar-views';
import { addMinutes } from '@ruvo/client/time/days';
import { layOutEvents } from '@ruvo/client/time/lay-out-events';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { visibleEvents } from '#/features/time/visible-events';
import type { Bench } from '../../../scripts/bench-types';

const EVENTS = 1000;
/**
 * Months count from 0 here, so 4 is May.
 */
const { days, from, to } = viewRange('month', Date.UTC(2030, 4, 15), 1);

const random = seededRandom(1);
const events = new Map(
  Array.from({ length: EVENTS }, (_, index) => {
    // 900,000 ms are 15 minutes: starts fall on quarter hours counted from `from`, and before
    // `to`. Lengths go from 15 to 15 + 7 × 15 = 120 minutes.
    const start = from + Math.floor((random() * (to - from)) / 900_000) * 900_000;
    const event = {
      id: `event-${index}`,
      title: `Event ${index}`,
      start: new Date(start).toISOString(),
      end: new Date(addMinutes(start, 15 + Math.floor(random() * 8) * 15)).toISOString(),
      allDay: index % 20 === 0,
    };
    return [event.id, event as CalendarEvent];
  }),
);
const choice = { calendars: [], showDeclined: false };

/** What stays alive: with nothing of its kind left, a forced garbage collection undoes optimizations. */
const kept: { made?: unknown } = {};

/** So often that a round outlasts what the garbage collection before it costs. */
const often = (make: () => unknown) => () => {
  for (let time = 0; time < 20; time++) kept.made = make();
};

export const benches: Bench[] = [
  {
    name: `a month with ${EVENTS.toLocaleString('en')} events laid out, to a pass that parses their times`,
    limit: 10,
    baseline: often(() => [...events.values()].map(({ start, end }) => [Date.parse(start), Date.parse(end)])),
    run: often(() => layOutEvents(visibleEvents(events.values(), choice, [from, to]), days)),
  },
];
