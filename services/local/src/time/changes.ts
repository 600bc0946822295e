// Every change can be taken back for a while, also those that the assistant has made.

import type { App } from '../app';
import { ownState } from '../own-state';
import { notFound } from '../refusal';
import type { Account } from '../world';
import { inZoneOf } from './in-zone';
import { newId, now, type TimeRecords, timeOf } from './time-records';

const KEPT = 50;

/** What the account's devices hear of each table. Todos name the events that give them time. */
const EVENTS = { events: ['calendar.changed', 'todo.changed'], todos: ['todo.changed'] } as const;
type Table = keyof typeof EVENTS;

function tell(account: Account, table: Table) {
  for (const kind of EVENTS[table]) account.announce(kind, {});
}

interface Change {
  id: string;
  entity: Table;
  at: string;
  undo: () => void;
}

export const changesOf = ownState((_account: Account): Change[] => []);

/** Makes a change, remembers how things were, and tells all devices. */
export function change<T>(account: Account, entity: Table, make: (records: TimeRecords) => T): T {
  const records = timeOf(account);
  const table = records[entity] as Map<string, unknown>;
  const before = structuredClone(table);
  const made = inZoneOf(account, () => make(records));
  const ids = new Set([...before.keys(), ...table.keys()]);
  const changed = [...ids].filter((id) => JSON.stringify(before.get(id)) !== JSON.stringify(table.get(id)));
  const undo = () => {
    for (const id of changed) {
      if (before.has(id)) table.set(id, before.get(id));
      else table.delete(id);
    }
  };
  const changes = changesOf(account);
  changes.unshift({ id: newId('chg'), entity, at: now(), undo });
  changes.splice(KEPT);
  tell(account, entity);
  return made;
}

export function changes(app: App) {
  app.get('/v1/changes', (c) => {
    const entity = c.req.query('entity');
    const listed = changesOf(c.var.account).filter((one) => !entity || one.entity === entity);
    return c.json({ changes: listed.map(({ id, entity, at }) => ({ id, entity, at })) });
  });

  app.post('/v1/changes/:id/undo', (c) => {
    const { account } = c.var;
    const found = changesOf(account).find(({ id }) => id === c.req.param('id'));
    if (!found) throw notFound('change');
    // Taking it back twice does nothing more: an answer may get lost.
    found.undo();
    found.undo = () => {};
    tell(account, found.entity);
    return c.json({ ok: true });
  });
}
