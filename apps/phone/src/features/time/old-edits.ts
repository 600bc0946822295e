// What earlier versions of the app kept until the server had it. It becomes what such changes are today.

import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import type { TodoInput } from '@ruvo/protocol/time/todo-bodies';
import { isPlainRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { NOT_SAVED } from '#/state/records/deliver-change';
import { adopt, type KeptChange } from '#/state/records/kept-changes';
import { cacheStore } from '#/state/storage/local-stores';
import { trustDocuments } from '#/state/storage/trust-stores';
import { getStatus } from './calendar-status';
import { draftEvent, draftTodo } from './drafts';
import { allEvents } from './events';
import { todos } from './todos';

interface OldEdit {
  key: string;
  kind: 'event' | 'todo';
  id: string;
  isNew: boolean;
  typed: JsonRecord;
  /** Nobody wrote anything. */
  isDeed?: boolean;
  /** Null while it was on its way. */
  why: string | null;
}

const isEdit = (value: unknown): value is OldEdit => {
  const { key, kind, id, typed } = recordOf(value);
  return isText(key) && isText(id) && isPlainRecord(typed) && (kind === 'event' || kind === 'todo');
};

function asChange({ key, kind, id, isNew, typed, isDeed, why }: OldEdit): KeptChange {
  const isEvent = kind === 'event';
  const change = { key, of: `${kind}s`, id, from: null, wasTried: true, why, sender: 'earlier' };
  if (isNew) {
    const draft = isEvent
      ? draftEvent(getStatus(), typed as unknown as EventInput)
      : draftTodo([], undefined, typed as unknown as TodoInput);
    // The form of an event may still have been open.
    const back = isEvent ? (why ?? NOT_SAVED) : why;
    return { ...change, name: 'create', wish: typed, from: { ...draft, id }, alike: [], why: back };
  }
  // Nobody knows any more from what it was made.
  if (!isDeed) return { ...change, name: 'update', wish: typed, why: why ?? NOT_SAVED };
  const { removed, ...wish } = typed;
  if (removed) return { ...change, name: 'remove', wish: { scope: removed } };
  if (!isEvent)
    return { ...change, name: 'update', wish: { ...wish, at: new Date(clock.now()).toISOString() } };
  return { ...change, name: wish.response ? 'rsvp' : 'move', wish };
}

const earlier = trustDocuments.document<readonly OldEdit[]>('ostrel.drafts.time.v1', {
  parse: (stored) => listOf(stored).filter(isEdit),
});

/** Where those versions kept what they knew. It would only take room from others. */
const FORMER_CACHE = 'ruvo.time.v1';

export async function takeUpOldEdits(): Promise<void> {
  void cacheStore.remove(FORMER_CACHE);
  await earlier.ready();
  const edits = earlier.view.getState();
  if (edits.length === 0) return;
  await adopt(edits.map(asChange));
  await earlier.change(() => []);
  await Promise.all([allEvents.start(), todos.start()]);
}
