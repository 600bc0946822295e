// The user's online shops: what the service and its events last said of them. Nothing of it stays on the phone.

import { readRows } from '@ruvo/client/calls/read-rows';
import { readAgent, readApproval, readChange, readStore, readTask } from '@ruvo/client/stores/read-rows';
import { tasksFor } from '@ruvo/client/stores/store-agents';
import { sortChanges } from '@ruvo/client/stores/store-changes';
import type {
  CodingAgent,
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { isInSight } from '#/features/approvals/answers';
import { ostrel } from '#/state/connection/ostrel';
import { createRecords } from '#/state/records/create-records';

const { shopify } = ostrel;
const withId = (wanted: string) => (row: { id: string }) => row.id === wanted;
const isOf = (wanted: string) => (row: { storeId: string }) => row.storeId === wanted;

export const findStore = async (isIt: (store: ShopifyStore) => boolean) =>
  readRows(await shopify.stores(), readStore).find(isIt);

export const stores = createRecords<ShopifyStore>({
  name: 'stores',
  parse: readStore,
  load: () => shopify.stores(),
  failed: "Couldn't load your stores.",
  loadOne: (id) => findStore(withId(id)),
});

type Known = ReturnType<typeof stores.get>;
const knownIn = ({ rows, isLoaded }: Known) => (isLoaded || rows.size > 0 ? [...rows.values()] : null);

/** Null until they are known. */
export const useStores = () => stores.use(knownIn);

/** An event tells of a store. One that was disconnected here doesn't come back with the news of that. */
export function onStoreNews(body: unknown) {
  const store = readStore(body);
  if (!store || (store.state === 'disconnected' && !stores.find(store.id))) return;
  stores.hear(store);
  if (store.isDefault) endDefault(store.id);
}

/** There is one default at a time. */
export function endDefault(nextId: string) {
  for (const store of stores.get().rows.values()) {
    if (store.isDefault && store.id !== nextId) stores.hear({ ...store, isDefault: false });
  }
}

/** Those that wait are listed together, and all others by what became of them. */
const LISTS = ['pending', 'approved', 'denied', 'expired', 'cancelled'];

export async function findApproval(id: string): Promise<ShopifyApproval | undefined> {
  for (const status of LISTS) {
    const found = readRows(await shopify.approvals(status), readApproval).find(withId(id));
    if (found) return found;
  }
  return undefined;
}

export const approvals = createRecords<ShopifyApproval>({
  name: 'store-approvals',
  parse: readApproval,
  async load(run) {
    const asked = approvals.moment();
    const waiting = await shopify.approvals('pending');
    // Whatever was decided stays as it is.
    const couldWait = ({ id, status }: ShopifyApproval) => status === 'pending' && !isInSight(id);
    if (!run.aborted) approvals.take(waiting, asked, couldWait);
  },
  loadOne: findApproval,
});

// What belongs to one store, its screens load: each fails as the call does.

const noLoad = async () => {};

export const agents = createRecords<CodingAgent>({
  name: 'coding-agents',
  parse: readAgent,
  load: noLoad,
  async loadOne(id): Promise<unknown> {
    const storeId = agents.find(id)?.storeId;
    return storeId && readRows(await shopify.agents(storeId), readAgent).find(withId(id));
  },
});

export const useAgents = (storeId: string): CodingAgent[] =>
  agents.use(({ rows }) => [...rows.values()].filter(isOf(storeId)));

export async function loadAgents(storeId: string) {
  const asked = agents.moment();
  agents.take(await shopify.agents(storeId), asked, isOf(storeId));
}

export const tasks = createRecords<CodingTask>({
  name: 'coding-tasks',
  parse: readTask,
  load: noLoad,
  loadOne: async (id) => readRows(await shopify.codingTasks(), readTask).find(withId(id)),
});

export const useTasks = (storeId: string): CodingTask[] =>
  tasks.use(({ rows }) => tasksFor([...rows.values()], storeId));

export async function loadTasks(storeId: string) {
  const asked = tasks.moment();
  tasks.take(await shopify.codingTasks(storeId), asked, isOf(storeId));
}

const PAGE = 30;

export const changes = createRecords<ShopifyChange>({
  name: 'store-changes',
  parse: readChange,
  load: noLoad,
  /** It may be on an older page. */
  async loadOne(id) {
    const storeId = changes.find(id)?.storeId;
    for (let before: string | undefined; ; ) {
      const page = recordOf(await shopify.changes({ storeId, limit: PAGE, before }));
      const found = readRows(page.changes, readChange).find(withId(id));
      if (found || !isText(page.next)) return found;
      before = page.next;
    }
  },
});

/** The newest first. */
export const useChanges = (storeId: string): ShopifyChange[] =>
  changes.use(({ rows }) => sortChanges([...rows.values()].filter(isOf(storeId))));

/** Gives what asks for the next older page. */
export async function loadChanges(storeId: string, before?: string): Promise<string | null> {
  const asked = changes.moment();
  const page = recordOf(await shopify.changes({ storeId, limit: PAGE, before }));
  changes.take(page.changes, asked, () => false);
  return isText(page.next) ? page.next : null;
}

/** Nothing of a store that was disconnected is left here. */
export function dropStore(id: string) {
  stores.hearGone(id);
  for (const list of [approvals, agents, tasks, changes]) list.forget(isOf(id));
  void approvals.reload();
}
