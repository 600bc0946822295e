// The accounts, the calendars and the calendar's settings. The server gives them together, and one default at a time.

import { readRows } from '@ruvo/client/calls/read-rows';
import {
  type Calendar,
  type CalendarAccount,
  type CalendarSettings,
  DEFAULT_CALENDAR_SETTINGS,
} from '@ruvo/protocol/time/calendar';
import type { CalendarPatch, CalendarSettingsPatch } from '@ruvo/protocol/time/calendar-bodies';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { tr } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { createRecords } from '#/state/records/create-records';
import { tellFailure, tellLost } from './tell-failure';

/**
 * The store's single row. A new default alters two calendars at once, which one change to this row
 * can do.
 */
export interface Status {
  id: string;
  accounts: CalendarAccount[];
  calendars: Calendar[];
  settings: CalendarSettings;
}

const ID = 'calendar';
/**
 * Checks nothing but the id: an item without a text id becomes null, and the others are taken as
 * they come.
 */
const withId = <Item>(item: unknown) => (isText(recordOf(item).id) ? (item as Item) : null);

function parse(value: unknown): Status | null {
  const { accounts = [], calendars, settings } = recordOf(value);
  // Missing accounts count as none, but an answer without calendars is no status at all. An empty
  // list is truthy and passes.
  if (!calendars) return null;
  return {
    id: ID,
    accounts: readRows(accounts, withId<CalendarAccount>),
    calendars: readRows(calendars, withId<Calendar>),
    settings: { ...DEFAULT_CALENDAR_SETTINGS, ...recordOf(settings) },
  };
}

export const calendarStatus = createRecords<Status>({
  name: 'calendar-status',
  parse,
  // The store loads a list of rows, so the one answer is wrapped.
  load: async () => [await ostrel.time.calendarStatus()],
  loadOne: () => ostrel.time.calendarStatus(),
  cached: (rows) => rows,
  onLost(error, { from, wish }) {
    // The wish may also be a settings patch. That has no id, so no calendar is found and the
    // general word stands in for the name.
    const { id } = wish as Partial<CalendarChange>;
    const calendar = (from as Status | null)?.calendars.find((one) => one.id === id);
    tellLost(error, { from: { name: calendar?.name ?? tr('Calendar') }, wish });
  },
});

/** What is known of them before anything was loaded. */
const NO_STATUS: Status = { id: ID, accounts: [], calendars: [], settings: DEFAULT_CALENDAR_SETTINGS };

export const getStatus = (): Status => calendarStatus.find(ID) ?? NO_STATUS;

export const useStatus = <T>(select: (status: Status) => T): T =>
  calendarStatus.use(({ rows }) => select(rows.get(ID) ?? NO_STATUS));

const saveSettings = calendarStatus.change<CalendarSettingsPatch>('settings', {
  apply: (status, patch) => ({ ...status, settings: { ...status.settings, ...patch } }),
  // Gives the current values of just the settings in the patch: for { weekStart: 1 } that is the
  // present weekStart alone.
  about: ({ settings }, patch) => Object.keys(patch).map((name) => settings[name as keyof CalendarSettings]),
  send: async (_, patch) => void (await ostrel.time.updateSettings(patch)),
  outlives: true,
});

export const setCalendarSettings = (patch: CalendarSettingsPatch) =>
  saveSettings(getStatus(), patch).catch(tellFailure);

interface CalendarChange extends CalendarPatch {
  id: string;
}

const saveCalendar = calendarStatus.change<CalendarChange>('calendar', {
  apply: (status, { id, ...patch }) => ({
    ...status,
    calendars: status.calendars.map((calendar) => {
      if (calendar.id === id) return { ...calendar, ...patch };
      // When work becomes the default, own loses its mark here in the same step. Calendars that
      // are not affected keep their objects.
      return patch.isDefault && calendar.isDefault ? { ...calendar, isDefault: false } : calendar;
    }),
  }),
  about({ calendars }, { id, ...patch }) {
    const changed = calendars.find((calendar) => calendar.id === id);
    // For isDefault the id of the present default is compared, not the calendar's own flag. If
    // work is chosen over own and another device then picks family, the flag of work is false both
    // times, but the id goes from own to family.
    const chosen = calendars.find(({ isDefault }) => isDefault);
    return Object.keys(patch).map((name) =>
      name === 'isDefault' ? chosen?.id : changed?.[name as keyof Calendar],
    );
  },
  // The id picks the calendar and stays out of the patch that is sent.
  send: async (_, { id, ...patch }) => void (await ostrel.time.updateCalendar(id, patch)),
  outlives: true,
});

/**
 * Takes only the id from the given calendar; the rest comes from the current status, so an
 * outdated object brings no old values back. A failure goes to tellFailure, not to the caller.
 */
export const patchCalendar = ({ id }: Calendar, patch: CalendarPatch) =>
  saveCalendar(getStatus(), { ...patch, id }).catch(tellFailure);
