// What the seeded account keeps together.

import { chatsOf } from './chat';
import { now, timeOf } from './time/time-records';
import { createTodo } from './time/todos';
import { place, Workspace } from './workspaces/workspace';
import type { Account } from './world';

const DAY_MS = 86_400_000;

export function seedWorkspaces(account: Account) {
  // Matches the exact title, takes the first hit and gives undefined when there is none. The chats
  // have to exist by now, which is why `seed` plays them before it calls this function.
  const chatCalled = (name: string) => [...chatsOf(account).values()].find(({ title }) => title === name);

  const shop = new Workspace(account, {
    name: 'The shop',
    emoji: '💼',
    goal: 'Keep the shop running while I am away in July, with as little paper as possible.',
    pinned: true,
  });
  const invoices = chatCalled('Invoice totals off by a cent');
  const hours = chatCalled('Summer opening hours');
  // A chat that was not found is passed over, so the workspace is made even when a seeded title
  // changes.
  for (const chat of [invoices, hours]) if (chat) place(chat, shop);
  shop.brief = {
    summary: 'Invoices add up again. The summer hours are on their way to the website and to Maria.',
    done: ['Found out why invoice totals were off by a cent', 'Wrote a test for the totals'],
    facts: ['Maria opens the shop on weekdays', 'Summer hours end on August 31'],
  };
  // Hands back what `createTodo` made, so the lines below can write an assignee or an end straight
  // onto it.
  const todo = (title: string) => createTodo(timeOf(account), { title, listId: shop.todoListId });
  Object.assign(todo('Tell the suppliers about the summer hours'), { assignee: 'ruvo' });
  todo('Order new till rolls');
  Object.assign(todo('Give Maria the spare key'), { doneAt: now() });
  // The log entry needs the id and the last activity of a real chat, and is left out without one.
  if (invoices) {
    shop.log.push({
      sessionId: invoices.id,
      title: 'Invoice totals off by a cent',
      summary: 'Totals are rounded once, at the end, and no longer for each line.',
      next: ['Check the invoices of last month'],
      updatedAt: invoices.lastActive,
    });
  }

  const trip = new Workspace(account, { name: 'Summer trip', emoji: '✈️' });
  // Set after the constructor has run, to 345_600_000 ms before now.
  trip.changedAt = Date.now() - 4 * DAY_MS;
}
