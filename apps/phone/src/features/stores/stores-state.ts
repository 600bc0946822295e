// The user's online shops: what the service and its events last said of them. Nothing of it stays on the phone.

import { sortChanges } from '@ruvo/client/stores/store-changes';
import {
  applyShopifyFrame,
  initialShopify,
  SHOPIFY_LISTS,
  type ShopifyState,
  upsertById,
} from '@ruvo/client/stores/store-state';
import type {
  AgentCreate,
  AgentCreated,
  CodingAgent,
  CodingTask,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { forAccount } from '#/state/account/for-account';
import { newestWins } from '#/state/account/newest-wins';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { keepSame } from '#/state/keep-same';
import { useSelected } from '#/state/useSelected';
import { Order } from './order';

const store = createStore<ShopifyState>(() => initialShopify);

export const getShopify = store.getState;
export const useShopify = <T>(select: (state: ShopifyState) => T): T => useSelected(store, select);

/** What didn't change stays the same object. */
const setShopify = (change: Partial<ShopifyState>) =>
  store.setState(keepSame(getShopify(), { ...getShopify(), ...change }), true);

const { shopify } = ostrel;
const order = new Order();

const PAGE = 30;

export const refreshStores = newestWins(async (run) => {
  const asked = order.next();
  try {
    const answer = await forAccount(() => shopify.stores());
    if (run.aborted) return;
    const stores = order.merge('stores', getShopify().stores ?? [], answer, asked, () => true);
    setShopify({ stores, error: null });
  } catch (error) {
    if (run.aborted) return;
    setShopify({
      stores: getShopify().stores ?? [],
      error: failureText(error, "Couldn't load your stores."),
    });
  }
});

/** Which of them still wait. Whatever was decided stays as it is. */
export const refreshShopifyApprovals = newestWins(async (run) => {
  const asked = order.next();
  const answer = await forAccount(() => shopify.approvals('pending')).catch(() => null);
  if (!answer || run.aborted) return;
  const own = answer.filter(({ storeId }) => !isCutOff(storeId, asked));
  const isOver = ({ status }: { status: string }) => status === 'pending';
  setShopify({ approvals: order.merge('approvals', getShopify().approvals, own, asked, isOver) });
});

export const refreshShopifyConfig = newestWins(async (run) => {
  const config = await forAccount(() => shopify.config()).catch(() => null);
  if (config && !run.aborted) setShopify({ config });
});

const isOf = (id: string) => (row: { storeId: string }) => row.storeId === id;

/** It fails when the service can't be asked, as does the next. */
export const refreshAgents = newestWins(async (run, storeId: string) => {
  const asked = order.next();
  const answer = await forAccount(() => shopify.agents(storeId));
  if (run.aborted || isCutOff(storeId, asked)) return;
  setShopify({ agents: order.merge('agents', getShopify().agents, answer, asked, isOf(storeId)) });
});

export const refreshTasks = newestWins(async (run, storeId: string) => {
  const asked = order.next();
  const answer = await forAccount(() => shopify.codingTasks(storeId));
  if (run.aborted || isCutOff(storeId, asked)) return;
  setShopify({ tasks: order.merge('tasks', getShopify().tasks, answer, asked, isOf(storeId)) });
});

/** Returns what asks for the next older page. */
export async function refreshChanges(storeId: string, before?: string): Promise<string | null> {
  const asked = order.next();
  const { changes, next } = await forAccount(() => shopify.changes({ storeId, limit: PAGE, before }));
  if (isCutOff(storeId, asked)) return null;
  setShopify({ changes: sortChanges(order.merge('changes', getShopify().changes, changes, asked)) });
  return next;
}

const isKnown = (storeId: string) => getShopify().stores?.some(({ id }) => id === storeId) ?? false;

/** Whether the store was disconnected since, so that nothing of it may come back. */
const isCutOff = (storeId: string, moment: number) =>
  order.isSince('stores', storeId, moment) && !isKnown(storeId);

/** Maybe only the answer to a request that failed was lost: `look` shows what has come of it. */
async function orLook<T>(work: () => Promise<T>, look: () => Promise<unknown>): Promise<T> {
  try {
    return await forAccount(work);
  } catch (error) {
    look().catch(() => {});
    throw error;
  }
}

/** What the service answers when a store is changed, checked or connected. */
export async function changeStore(change: () => Promise<ShopifyStore>): Promise<ShopifyStore> {
  const asked = order.next();
  const changed = await orLook(change, refreshStores);
  const known = getShopify().stores?.find(({ id }) => id === changed.id);
  if (!order.isSince('stores', changed.id, asked)) tellOf('shopify_store', changed);
  // An event that came meanwhile and says otherwise may tell of something later, or earlier.
  else if (keepSame(known, changed) !== known) void refreshStores();
  return changed;
}

/** Ruvo has no access to it any more, and nothing of it is left here. */
export async function disconnectStore(id: string) {
  await orLook(() => shopify.disconnectStore(id), refreshStores);
  order.tell('stores', id);
  const { stores, approvals, agents, tasks, changes } = getShopify();
  const isOther = (row: { storeId: string }) => row.storeId !== id;
  setShopify({
    stores: stores?.filter((known) => known.id !== id) ?? null,
    approvals: approvals.filter(isOther),
    agents: agents.filter(isOther),
    tasks: tasks.filter(isOther),
    changes: changes.filter(isOther),
  });
}

export async function decideApproval(id: string, approve: boolean) {
  const answer = await forAccount(() => shopify.decideApproval(id, approve));
  const decided = { ...answer, decidedAt: answer.decidedAt ?? new Date(clock.now()).toISOString() };
  order.tell('approvals', id);
  setShopify({ approvals: upsertById(getShopify().approvals, decided) });
}

/** Its answer alone has the token. Whoever can't show that any more must still be able to revoke it. */
export async function createAgent(storeId: string, wish: AgentCreate): Promise<AgentCreated> {
  const created = await orLook(
    () => shopify.createAgent(storeId, wish),
    () => refreshAgents(storeId),
  );
  // An event may have told more of it already.
  const isNews = !getShopify().agents.some(({ id }) => id === created.agent.id);
  if (isNews) tellOf('shopify_agent', created.agent);
  return created;
}

export async function revokeAgent({ id, storeId }: CodingAgent) {
  await orLook(
    () => shopify.revokeAgent(id),
    () => refreshAgents(storeId),
  );
  const agent = getShopify().agents.find((known) => known.id === id);
  const revokedAt = new Date(clock.now()).toISOString();
  if (agent) tellOf('shopify_agent', { ...agent, revokedAt, connected: false });
  // What it worked on was cancelled.
  refreshTasks(storeId).catch(() => {});
}

export async function cancelTask({ id, storeId }: CodingTask) {
  const cancelled = await orLook(
    () => shopify.cancelCodingTask(id),
    () => refreshTasks(storeId),
  );
  tellOf('shopify_coding_task', cancelled);
}

/** An event of the account, or what comes to the same. */
export function tellOf(kind: string, body: unknown) {
  const { id, state, isDefault } = recordOf(body);
  const list = SHOPIFY_LISTS.get(kind);
  if (!list || typeof id !== 'string') return;
  // It was disconnected on this phone, and nobody looks for it any more.
  if (list === 'stores' && state === 'disconnected' && order.isSince('stores', id, 0) && !isKnown(id)) return;
  order.tell(list, id);
  // Whichever was the default until now is told of as well.
  const former = list === 'stores' && isDefault ? (getShopify().stores ?? []) : [];
  for (const known of former) if (known.isDefault) order.tell('stores', known.id);
  store.setState(keepSame(getShopify(), applyShopifyFrame(getShopify(), kind, body)), true);
}

export function forgetStores() {
  order.forget();
  store.setState(initialShopify, true);
}
