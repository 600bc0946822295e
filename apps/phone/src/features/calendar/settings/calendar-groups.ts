/*
 * Sorts the calendars into the groups that the settings page draws as cards, one for each account
 * and in the accounts' order.
 */
import type { Calendar, CalendarAccount } from '@ruvo/protocol/time/calendar';
import type { Words } from '#/design/text/verbatim';
import { verbatim } from '#/design/text/verbatim';

export interface CalendarGroup {
  key: string;
  title: Words;
  status: string;
  calendars: Calendar[];
}

/** The calendars by the account to which they belong. */
export function calendarGroups(
  accounts: readonly CalendarAccount[],
  calendars: readonly Calendar[],
): CalendarGroup[] {
  // With no accounts at all, a single group takes every calendar, and it is there even if the list
  // is empty.
  if (accounts.length === 0) {
    return [{ key: 'all', title: 'Calendars', status: 'ok', calendars: [...calendars] }];
  }
  // An account without calendars keeps its group, so its status can still be shown.
  const groups = accounts.map(({ id, label, status }) => ({
    key: id,
    title: verbatim(label),
    status,
    calendars: calendars.filter(({ accountId }) => accountId === id),
  }));
  // Calendars whose account isn't listed would otherwise vanish from the page.
  const others = calendars.filter(({ accountId }) => !accounts.some(({ id }) => id === accountId));
  return others.length === 0
    ? groups
    : [...groups, { key: 'other', title: 'Other', status: 'ok', calendars: others }];
}
