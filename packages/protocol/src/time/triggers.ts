// What an automation fires on: a time, or something that happens.

import { z } from 'zod';
import { shortText, trimmed } from '../values/fields';
import { isValidCron } from './cron';
import { isValidRrule } from './recurrence';
import { ClockSpan, Moment, RecordId, TimeZone } from './time-fields';

/**
 * The literal types of these names are what lets the compiler check the calls of trigger() below.
 */
export const TIME_TRIGGERS = ['at', 'every', 'cron', 'rrule'] as const;
export const EVENT_TRIGGERS = [
  'calendar_relative',
  'calendar_change',
  'email',
  'todo',
  'web_change',
  'webhook',
  'connection_event',
  'location',
  'device',
  'smart',
] as const;
/**
 * A new type has to be listed here before trigger() accepts it. Listing it isn't enough, as it
 * also needs its own entry in the union.
 */
export const TRIGGER_TYPES = [...TIME_TRIGGERS, ...EVENT_TRIGGERS] as const;

/**
 * Takes any string and answers false for unknown names. An includes() on this tuple would only
 * compile for its own four names.
 */
export const isTimeTrigger = (type: string) => TIME_TRIGGERS.some((one) => one === type);

/** Which events count. */
export const EventFilter = z.object({
  calendarIds: z.array(RecordId).max(50).optional(),
  titleContains: shortText(200).optional(),
  /** Meetings with guests from outside. */
  externalAttendees: z.boolean().optional(),
  hasVideo: z.boolean().optional(),
  minAttendees: z.int().min(0).max(500).optional(),
});
export type EventFilter = z.infer<typeof EventFilter>;

/**
 * An absent filter becomes an empty one, so a reader of a parsed calendar trigger can look at its
 * members without checking for the filter first.
 */
const filter = EventFilter.default({});
const url = z.url().max(2000);
/** Minutes between two looks. */
const everyMin = z.int().min(5).max(10_080).default(60);

/**
 * Makes one member of the union. The type parameters keep the exact literal and shape, without
 * which Trigger couldn't be narrowed by its type. As tz and activeHours come after the shape, they
 * would replace fields of the same name in it.
 */
const trigger = <Type extends (typeof TRIGGER_TYPES)[number], Shape extends z.core.$ZodLooseShape>(
  type: Type,
  shape: Shape,
) =>
  z.object({ type: z.literal(type), ...shape, tz: TimeZone.optional(), activeHours: ClockSpan.optional() });

/**
 * The type picks the one shape that is checked, so the issues name that shape's fields, and an
 * unknown type is refused at "type". The limits in minutes are whole days: 44,640 is 31 × 1440,
 * and 10,080 is 7 × 1440, so an offset reaches a week to either side.
 */
export const Trigger = z.discriminatedUnion('type', [
  trigger('at', { at: Moment }),
  trigger('every', { minutes: z.int().min(1).max(44_640), startAt: Moment.optional() }),
  trigger('cron', { cron: shortText(100).refine(isValidCron, 'cron must be 5 fields') }),
  trigger('rrule', {
    rrule: shortText(500).refine(isValidRrule, 'not a valid RRULE (e.g. FREQ=WEEKLY;BYDAY=MO)'),
    dtstart: Moment,
  }),
  trigger('calendar_relative', {
    /** Below 0 it is before. */
    offsetMin: z.int().min(-10_080).max(10_080),
    anchor: z.enum(['start', 'end']).default('start'),
    filter,
  }),
  trigger('calendar_change', {
    on: z.array(z.enum(['created', 'updated', 'cancelled', 'invited'])).min(1),
    filter,
  }),
  trigger('email', {
    provider: z.enum(['google', 'microsoft']).default('google'),
    from: shortText(300).optional(),
    subjectContains: shortText(300).optional(),
    query: shortText(500).optional(),
    hasAttachment: z.boolean().optional(),
  }),
  trigger('todo', { on: z.enum(['due', 'overdue', 'completed', 'added']), listId: RecordId.optional() }),
  trigger('web_change', {
    url,
    selector: shortText(500).optional(),
    contains: shortText(500).optional(),
    priceBelow: z.number().optional(),
    everyMin,
  }),
  trigger('webhook', {}),
  trigger('connection_event', {
    connection: shortText(60),
    event: shortText(120),
    filter: z.record(z.string(), shortText(500)).optional(),
  }),
  trigger('location', {
    place: z.object({
      name: shortText(200),
      lat: z.number(),
      lng: z.number(),
      radiusM: z.number().min(50).max(5000).default(150),
    }),
    on: z.enum(['arrive', 'leave']),
  }),
  trigger('device', { deviceId: shortText(120).optional(), on: z.enum(['online', 'offline', 'idle']) }),
  trigger('smart', {
    condition: trimmed(1000, 3),
    source: z.object({
      kind: z.enum(['url', 'connection', 'search']),
      url: url.optional(),
      connection: shortText(60).optional(),
      path: shortText(1000).optional(),
      query: shortText(300).optional(),
    }),
    everyMin,
  }),
]);
/**
 * The type after parsing: anchor, radiusM, everyMin and the other defaulted fields are always
 * there. A trigger as a client sends it may lack them.
 */
export type Trigger = z.infer<typeof Trigger>;
