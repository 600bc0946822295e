import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { TimeApi } from '@ruvo/client/time/time-api';
import { Refusal } from '@ruvo/local-service/refusal';
import {
  createEvent,
  deleteEvent,
  eventsBetween,
  findEvent,
  updateEvent,
} from '@ruvo/local-service/time/events';
import { calendarOf, type TimeRecords } from '@ruvo/local-service/time/time-records';
import { type CalendarEvent, DEFAULT_CALENDAR_SETTINGS, type RecurScope } from '@ruvo/protocol/time/calendar';
import type { EventInput, EventPatch } from '@ruvo/protocol/time/calendar-bodies';
import { vi } from 'vitest';
import { apiOver } from './time-server';

/** A calendar that keeps to the rules of the real one. */
export class Series {
  private readonly records = {
    calendars: [calendarOf('own', 'Own', '', { isDefault: true })],
    settings: DEFAULT_CALENDAR_SETTINGS,
    events: new Map(),
  } as unknown as TimeRecords;

  add = (input: EventInput) => createEvent(this.records, input);
  find = (id: string) => findEvent(this.records, id).event;
  between = (from: number, to: number) => eventsBetween(this.records, from, to);

  /** Null deletes them. */
  change(id: string, scope: RecurScope, patch: EventPatch | null): CalendarEvent | null {
    if (patch) return updateEvent(this.records, id, { ...patch, scope });
    deleteEvent(this.records, id, scope);
    return null;
  }
}

/** Every other date would be slow with a clock of its own. */
function datedAt<T>(now: number, write: () => T): T {
  vi.useFakeTimers({ toFake: ['Date'], now });
  try {
    return write();
  } finally {
    vi.useRealTimers();
  }
}

/** So long, a change may be on its way after the phone has looked at its event. */
const RACE_MS = 60_000;

/** A server that has them. */
export class SeriesServer extends Series {
  readonly network: UnluckyNetwork;
  readonly api: TimeApi;
  /** Without a connection, nothing arrives. */
  isNear = true;
  /** Every title and note that an event has had. */
  readonly texts = new Set<string | null>();
  /** What was done to a single event, and reached all of a series that it had become. */
  readonly tooWide: string[] = [];

  constructor(
    seed: number,
    /** Hears of every change, if the connection for it is there. */
    private readonly tell: () => void,
  ) {
    super();
    this.network = new UnluckyNetwork(seed, true, (url, init) => this.answer(new URL(url), init));
    this.api = apiOver(this.network, () => this.isNear);
  }

  override change(id: string, scope: RecurScope, patch: EventPatch | null) {
    const changed = datedAt(this.network.clock.now(), () => super.change(id, scope, patch));
    if (changed) this.texts.add(changed.title).add(changed.notes);
    this.tell();
    return changed;
  }

  private answer({ pathname, searchParams }: URL, { method = 'GET', body }: RequestInit): Response {
    const id = decodeURIComponent(/^\/v1\/calendar\/events\/(.+)$/.exec(pathname)?.[1] ?? '');
    const [from, to] = ['from', 'to'].map((name) => Date.parse(searchParams.get(name) ?? ''));
    if (pathname === '/healthz') return reply({});
    try {
      if (from && to) return reply(this.between(from, to));
      if (method === 'GET') return reply(this.find(id));
      const patch = method === 'DELETE' ? null : JSON.parse(String(body));
      const { recurrence, originalStart, updatedAt } = this.find(id);
      if (recurrence && !originalStart && this.network.clock.now() - Date.parse(updatedAt) > RACE_MS) {
        this.tooWide.push(`${method} ${id}`);
      }
      return reply(this.change(id, searchParams.get('scope') as RecurScope, patch));
    } catch (error) {
      if (error instanceof Refusal) return reply(error.body, error.status);
      throw error;
    }
  }
}
