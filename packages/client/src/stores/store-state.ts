// All that the app knows of the user's stores, and how news changes it.

import type {
  CodingAgent,
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyConfig,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { sortChanges } from './store-changes';

export interface ShopifyState {
  /** Null until the first load has ended. */
  stores: ShopifyStore[] | null;
  approvals: ShopifyApproval[];
  agents: CodingAgent[];
  tasks: CodingTask[];
  /** The newest first. */
  changes: ShopifyChange[];
  config: ShopifyConfig | null;
  /** Why the stores couldn't be loaded. */
  error: string | null;
}

export const initialShopify: ShopifyState = {
  stores: null,
  approvals: [],
  agents: [],
  tasks: [],
  changes: [],
  config: null,
  error: null,
};

/** The record takes the place of the one with its id, or comes first. */
export function upsertById<Row extends { id: string }>(list: readonly Row[], record: Row): Row[] {
  const isThere = list.some(({ id }) => id === record.id);
  return isThere ? list.map((known) => (known.id === record.id ? record : known)) : [record, ...list];
}

/** What was loaded for one store, before what is known of the others. */
export const mergeForStore = <Row extends { id: string; storeId: string }>(
  list: readonly Row[],
  storeId: string,
  fresh: readonly Row[],
): Row[] => [
  ...fresh,
  ...list.filter((known) => known.storeId !== storeId && !fresh.some(({ id }) => id === known.id)),
];

export const SHOPIFY_EVENT_KINDS = [
  'shopify_approval',
  'shopify_store',
  'shopify_agent',
  'shopify_coding_task',
  'shopify_change',
] as const;

export const isShopifyFrame = (kind: string) => SHOPIFY_EVENT_KINDS.some((known) => known === kind);

/** Each carries a whole record. One without an id changes nothing. */
export function applyShopifyFrame(state: ShopifyState, kind: string, body: unknown): ShopifyState {
  if (typeof recordOf(body).id !== 'string') return state;
  switch (kind) {
    case 'shopify_approval':
      return { ...state, approvals: upsertById(state.approvals, body as ShopifyApproval) };
    case 'shopify_store':
      return { ...state, stores: withStore(state.stores ?? [], body as ShopifyStore) };
    case 'shopify_agent':
      return { ...state, agents: upsertById(state.agents, body as CodingAgent) };
    case 'shopify_coding_task':
      return { ...state, tasks: upsertById(state.tasks, body as CodingTask) };
    case 'shopify_change':
      return { ...state, changes: sortChanges(upsertById(state.changes, body as ShopifyChange)) };
    default:
      return state;
  }
}

/** At most one store is the default. */
export const withStore = (stores: readonly ShopifyStore[], store: ShopifyStore): ShopifyStore[] =>
  upsertById(stores, store).map((known) =>
    store.isDefault && known.isDefault && known.id !== store.id ? { ...known, isDefault: false } : known,
  );
