// What the service takes to change and search the calendar.

import { z } from 'zod';
import { shortText, trimmed } from '../values/fields';
import { partialPatch } from '../values/partial-patch';
import { RECUR_SCOPES } from './calendar';
import {
  CalendarDate,
  ClockSpan,
  ClockTime,
  Color,
  Moment,
  RecordId,
  RecurrenceLines,
  TimeZone,
} from './time-fields';

/**
 * Shared by changing and deleting. Without a scope only the one occurrence is reached, so touching
 * a whole series has to be asked for.
 */
const Scope = z.enum(RECUR_SCOPES).default('this');

/**
 * Only the title is required. The ways to give a time (`start` with `end` or `durationMin`, or the
 * dates of whole days) are all optional and aren't compared with each other here, so a body
 * without any time parses too. A reminder can be at most 40,320 minutes ahead, which is 28 days.
 */
export const EventInput = z.object({
  title: trimmed(500),
  calendarId: RecordId.optional(),
  start: Moment.optional(),
  end: Moment.optional(),
  durationMin: z.int().min(1).max(20_160).optional(),
  allDay: z.boolean().optional(),
  startDate: CalendarDate.optional(),
  endDate: CalendarDate.optional(),
  tz: TimeZone.optional(),
  notes: shortText(20_000).nullish(),
  location: shortText(1000).nullish(),
  /** Asks for a video call. */
  addVideo: z.boolean().optional(),
  attendees: z
    .array(z.object({ email: z.email(), name: shortText(200).optional(), optional: z.boolean().optional() }))
    .max(200)
    .optional(),
  recurrence: RecurrenceLines.nullish(),
  /** Minutes before the start. */
  reminders: z.array(z.int().min(0).max(40_320)).max(5).nullish(),
  color: Color.nullish(),
  notifyGuests: z.boolean().optional(),
  /** The todo that it keeps time for. */
  todoId: RecordId.optional(),
});
export type EventInput = z.infer<typeof EventInput>;

/**
 * `scope` is added after `partialPatch`, so it keeps its default: a parsed patch has a scope even
 * when nothing else was sent. Its presence therefore doesn't mean that something changes.
 */
export const EventPatch = partialPatch(EventInput).extend({ scope: Scope, etag: shortText(200).optional() });
export type EventPatch = z.input<typeof EventPatch>;

/** A switch in a query; what is neither on nor off isn't there. */
const QueryFlag = z.preprocess((value) => {
  // Queries arrive as text, and turning text into a boolean the JavaScript way would make "false"
  // true. So the accepted spellings are compared one by one.
  if (value === true || value === 'true' || value === '1') return true;
  // Anything else, such as "yes" or an empty value, becomes undefined, which `optional` lets
  // through: an odd flag is ignored and doesn't fail the request.
  return value === false || value === 'false' || value === '0' ? false : undefined;
}, z.boolean().optional());

export const EventDeleteQuery = z.object({ scope: Scope, notifyGuests: QueryFlag });

/**
 * "needsAction" from RSVP is left out: an answer can be changed, but not taken back to unanswered.
 * Guests are notified unless the sender says no.
 */
export const RsvpBody = z.object({
  response: z.enum(['accepted', 'declined', 'tentative']),
  note: shortText(1000).optional(),
  notifyGuests: z.boolean().default(true),
});
export type RsvpBody = z.input<typeof RsvpBody>;

/**
 * `from` and `to` are both required, but their order isn't checked here. `calendars` stays one
 * text and has to be split by its reader.
 */
export const EventsQuery = z.object({
  from: Moment,
  to: Moment,
  /** Ids with commas between them. */
  calendars: shortText(4000).optional(),
  q: shortText(200).optional(),
  /** "ai" for the assistant's planned runs. */
  include: shortText(100).optional(),
});

export const CalendarPatch = z.object({
  visible: z.boolean().optional(),
  color: Color.optional(),
  /** Another calendar takes it over: it can't be given up. */
  isDefault: z.literal(true).optional(),
  name: trimmed(200).optional(),
});
export type CalendarPatch = z.infer<typeof CalendarPatch>;

/**
 * With just a duration and a span, parsing adds `workingHoursOnly: true` and `count: 3`.
 */
export const FindTimeBody = z.object({
  durationMin: z.int().min(5).max(1440),
  from: Moment,
  to: Moment,
  attendees: z.array(z.email()).max(50).optional(),
  workingHoursOnly: z.boolean().default(true),
  count: z.int().min(1).max(10).default(3),
  calendars: z.array(RecordId).max(100).optional(),
});
export type FindTimeBody = z.input<typeof FindTimeBody>;

export const QuickParseBody = z.object({
  text: trimmed(500),
  tz: TimeZone.optional(),
  now: Moment.optional(),
});

/**
 * `partial` makes each setting optional, and none has a default, so a parsed patch holds only what
 * was sent and can't reset the rest. Null is accepted just for `secondaryTz`, `morningBriefAt` and
 * `quietHours`, where it is also the default. The limit of seven on `workDays` is on its length; a
 * day named twice passes.
 */
export const CalendarSettingsPatch = z
  .object({
    weekStart: z.union([z.literal(0), z.literal(1), z.literal(6)]),
    workStart: ClockTime,
    workEnd: ClockTime,
    workDays: z.array(z.int().min(0).max(6)).max(7),
    defaultDurationMin: z.int().min(5).max(480),
    secondaryTz: TimeZone.nullable(),
    showDeclined: z.boolean(),
    showAiLayer: z.boolean(),
    mirrorAiToProvider: z.boolean(),
    todoRollover: z.enum(['auto', 'ask', 'never']),
    morningBriefAt: ClockTime.nullable(),
    eventReminderPush: z.boolean(),
    quietHours: ClockSpan.nullable(),
  })
  .partial();
export type CalendarSettingsPatch = z.infer<typeof CalendarSettingsPatch>;
