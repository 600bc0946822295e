// Todos and automations for the gallery.

import { dayKey } from '@ruvo/client/time/days';
import type { Automation } from '@ruvo/protocol/time/automations';
import type { Todo } from '@ruvo/protocol/time/todos';

/**
 * A function rather than a constant, so that a page left open past midnight gets the new day.
 */
export const today = () => dayKey(Date.now());

/**
 * The id is also the `sortKey`, so ids decide the order unless a sample gives its own key.
 */
export const sampleTodo = (id: string, title: string, changes: Partial<Todo> = {}): Todo => ({
  id,
  title,
  listId: 'list',
  notes: null,
  dueDate: null,
  dueAt: null,
  plannedFor: null,
  scheduledEventId: null,
  priority: 0,
  doneAt: null,
  sortKey: id,
  parentId: null,
  recurrence: null,
  assignee: 'me',
  sessionId: null,
  automationId: null,
  agentId: null,
  runStatus: null,
  runSummary: null,
  createdBy: 'user',
  carriedOver: false,
  syncState: 'synced',
  provider: 'ruvo',
  updatedAt: '',
  ...changes,
});

/**
 * The next run is not derived from the cron text: it is 1:00 UTC after the coming UTC midnight, so
 * at 15:00 UTC it lies ten hours ahead. A sample with another trigger must change `triggerText` as
 * well.
 */
export const sampleAutomation = (id: string, changes: Partial<Automation> = {}): Automation => ({
  id,
  name: 'Morning news',
  kind: 'agent',
  icon: null,
  trigger: { type: 'cron', cron: '0 8 * * 1-5' },
  action: { prompt: 'Sum up the news about birds and books.' },
  showOnCalendar: true,
  color: null,
  maxRuns: null,
  catchUp: true,
  state: 'active',
  triggerText: 'Weekdays at 8 am',
  nextRunAt: new Date(Math.ceil(Date.now() / 86_400_000) * 86_400_000 + 3_600_000).toISOString(),
  lastRunAt: null,
  lastStatus: 'ok',
  lastSummary: null,
  error: null,
  runCount: 0,
  ...changes,
});
