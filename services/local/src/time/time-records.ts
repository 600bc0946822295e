// What an account has in its calendars, lists and automations.

import { randomUUID } from 'node:crypto';
import type { Automation, AutomationRun } from '@ruvo/protocol/time/automations';
import {
  type Calendar,
  type CalendarAccount,
  type CalendarEvent,
  DEFAULT_CALENDAR_SETTINGS,
} from '@ruvo/protocol/time/calendar';
import type { Todo, TodoList, TodoSuggestion } from '@ruvo/protocol/time/todos';
import { ownState } from '../own-state';
import { type Account, firstNameOf } from '../world';

/** An event, or a row of them. */
export interface Series {
  event: CalendarEvent;
  /** By their first start: those that differ from the rest, or null for those that were deleted. */
  others: Record<string, CalendarEvent | null>;
  /** Nothing of it happens from then on. */
  until?: number;
}

export interface KeptAutomation {
  record: Automation;
  runs: AutomationRun[];
  /** Ends the wait for its next run. */
  waiting?: AbortController;
}

export const calendarOf = (
  id: string,
  name: string,
  color: string,
  more: Partial<Calendar> = {},
): Calendar => ({
  id,
  name,
  color,
  visible: true,
  isDefault: false,
  access: 'owner',
  accountId: 'acc_google',
  provider: 'google',
  ...more,
});

const OWN = { accountId: 'acc_ruvo', provider: 'ruvo' } as const;

export const listOf = (id: string, name: string, more: Partial<TodoList> = {}): TodoList => ({
  id,
  name,
  color: null,
  isDefault: false,
  visible: true,
  provider: 'ruvo',
  ...more,
});

/** Everybody has a calendar and a list to begin with. */
export const timeOf = ownState((account: Account) => ({
  accounts: [{ id: OWN.accountId, label: 'Ruvo', provider: OWN.provider, status: 'ok' }] as CalendarAccount[],
  calendars: [calendarOf('cal_own', firstNameOf(account), '#3b7dd8', { ...OWN, isDefault: true })],
  settings: { ...DEFAULT_CALENDAR_SETTINGS },
  events: new Map<string, Series>(),
  todos: new Map<string, Todo>(),
  lists: new Map([['lst_tasks', listOf('lst_tasks', 'Tasks', { isDefault: true })]]),
  suggestions: new Map<string, TodoSuggestion>(),
  automations: new Map<string, KeptAutomation>(),
}));

export type TimeRecords = ReturnType<typeof timeOf>;

export const newId = (kind: string) => `${kind}_${randomUUID().slice(0, 8)}`;

export const now = () => new Date().toISOString();
