import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';

const HOUR_MS = 3_600_000;

export const SHOP: WorkspaceDetail = {
  id: 'shop',
  name: 'The shop',
  emoji: '💼',
  kind: 'jobs',
  status: 'active',
  pinned: true,
  archived: false,
  goal: 'Keep the shop running while I am away in July.',
  lastActiveAt: 3,
  sessionCount: 12,
  openTodos: 2,
  todoListId: 'list',
  brief: {
    summary: 'Invoices add up again. The summer hours are on their way to the website.',
    done: ['Found out why totals were off by a cent', 'Wrote a test for the totals'],
    facts: ['Maria opens the shop on weekdays', 'Summer hours end on August 31'],
  },
  briefVersion: 1,
  todos: [
    { id: '1', title: 'Tell the suppliers', done: false, assignee: 'ruvo', dueDate: null, sessionId: null },
    { id: '2', title: 'Order new till rolls', done: false, assignee: 'me', dueDate: null, sessionId: null },
    { id: '3', title: 'Give Maria the key', done: true, assignee: 'me', dueDate: null, sessionId: null },
  ],
  log: [
    {
      sessionId: 'invoices',
      title: 'Invoice totals off by a cent',
      summary: 'Totals are rounded once, at the end, and no longer for each line.',
      next: ['Check last month', 'Tell the accountant'],
      updatedAt: Date.now() - 5 * HOUR_MS,
    },
  ],
};

const LONG = 'Everything about the old house in the hills, from the roof down to the well behind the barn';

export const HOUSE: WorkspaceDetail = {
  ...SHOP,
  id: 'house',
  name: LONG,
  emoji: undefined,
  kind: 'household',
  status: 'paused',
  pinned: false,
  archived: true,
  sessionCount: 0,
  openTodos: 0,
  goal: undefined,
  brief: { summary: '', done: [], facts: [] },
  todos: [{ id: '4', title: LONG, done: false, assignee: 'ruvo', dueDate: null, sessionId: null }],
  log: [],
};
