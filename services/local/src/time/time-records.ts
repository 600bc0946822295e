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
import type { Account } from '../world';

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

export const timeOf = ownState((_account: Account) => ({
  accounts: [] as CalendarAccount[],
  calendars: [] as Calendar[],
  settings: { ...DEFAULT_CALENDAR_SETTINGS },
  events: new Map<string, Series>(),
  todos: new Map<string, Todo>(),
  lists: new Map<string, TodoList>(),
  suggestions: new Map<string, TodoSuggestion>(),
  automations: new Map<string, KeptAutomation>(),
}));

export type TimeRecords = ReturnType<typeof timeOf>;

export const newId = (kind: string) => `${kind}_${randomUUID().slice(0, 8)}`;

export const now = () => new Date().toISOString();
