// Calendars and their events as the service keeps them. Times are ISO 8601 texts, dates "YYYY-MM-DD".

export const CAL_PROVIDERS = ['ruvo', 'google', 'microsoft', 'caldav', 'device', 'calendly'] as const;
export const CAL_ACCESS = ['owner', 'writer', 'reader', 'freebusy'] as const;
export const CAL_KINDS = ['regular', 'holidays', 'birthdays', 'ruvo_ai', 'tasks'] as const;
export const SYNC_STATES = ['synced', 'pending', 'error'] as const;
/** Which occurrences of a repeating event a change reaches. */
export const RECUR_SCOPES = ['this', 'following', 'all'] as const;
export const RSVP = ['accepted', 'declined', 'tentative', 'needsAction'] as const;
export const CHANGE_ACTORS = ['user', 'agent', 'automation', 'provider'] as const;

type CalendarProvider = (typeof CAL_PROVIDERS)[number];
type CalendarAccess = (typeof CAL_ACCESS)[number];
export type SyncState = (typeof SYNC_STATES)[number];
export type RecurScope = (typeof RECUR_SCOPES)[number];
type Rsvp = (typeof RSVP)[number];

export interface Attendee {
  email: string;
  name?: string;
  optional: boolean;
  organizer: boolean;
  /** It is the user. */
  self: boolean;
  response: Rsvp;
}

export interface CalendarEvent {
  /** One of a row may be named by the row's id, "~" and its first start. */
  id: string;
  calendarId: string;
  provider: CalendarProvider;
  providerEventId: string | null;
  htmlLink: string | null;
  title: string;
  notes: string | null;
  location: string | null;
  conferenceUrl: string | null;
  start: string;
  end: string;
  allDay: boolean;
  startDate?: string;
  endDate?: string;
  tz: string | null;
  recurrence: string[] | null;
  /** The row that it is one of. */
  recurringEventId: string | null;
  originalStart: string | null;
  /** "cancelled" events aren't shown. */
  status: string;
  attendees: Attendee[];
  organizer: unknown;
  myResponse: Rsvp | null;
  /** Minutes before the start. Null for the default, empty for none. */
  reminders: number[] | null;
  color: string | null;
  source: string;
  syncState: SyncState;
  editable: boolean;
  updatedAt: string;
  /** The todo that it keeps time for. */
  todoId?: string;
}

export interface Calendar {
  id: string;
  name: string;
  color: string;
  visible: boolean;
  /** New events go there. */
  isDefault: boolean;
  access: CalendarAccess;
  accountId: string;
  provider: CalendarProvider;
}

export interface CalendarAccount {
  id: string;
  label: string;
  provider: CalendarProvider;
  /** "ok", "syncing", "needs_write", or why it has to be connected again. */
  status: string;
}

export interface CalendarSettings {
  /** Sunday, Monday or Saturday. */
  weekStart: 0 | 1 | 6;
  workStart: string;
  workEnd: string;
  workDays: number[];
  defaultDurationMin: number;
  secondaryTz: string | null;
  showDeclined: boolean;
  /** Whether the assistant's planned runs stand in the calendar. */
  showAiLayer: boolean;
  mirrorAiToProvider: boolean;
  /** What happens to todos that a day has left open. */
  todoRollover: 'auto' | 'ask' | 'never';
  morningBriefAt: string | null;
  eventReminderPush: boolean;
  quietHours: { start: string; end: string } | null;
}

export const DEFAULT_CALENDAR_SETTINGS: CalendarSettings = {
  weekStart: 0,
  workStart: '09:00',
  workEnd: '17:00',
  workDays: [1, 2, 3, 4, 5],
  defaultDurationMin: 30,
  secondaryTz: null,
  showDeclined: false,
  showAiLayer: true,
  mirrorAiToProvider: false,
  todoRollover: 'auto',
  morningBriefAt: null,
  eventReminderPush: true,
  quietHours: null,
};

export interface CalendarStatus {
  accounts?: CalendarAccount[];
  calendars?: Calendar[];
  settings?: Partial<CalendarSettings>;
}
