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

/** The account events that tell of stores, and which list each adds to. */
export const SHOPIFY_LISTS: ReadonlyMap<string, 'approvals' | 'stores' | 'agents' | 'tasks' | 'changes'> =
  new Map([
    ['shopify_approval', 'approvals'],
    ['shopify_store', 'stores'],
    ['shopify_agent', 'agents'],
    ['shopify_coding_task', 'tasks'],
    ['shopify_change', 'changes'],
  ]);

/** Each carries a whole record. One without an id changes nothing. */
export function applyShopifyFrame(state: ShopifyState, kind: string, body: unknown): ShopifyState {
  if (typeof recordOf(body).id !== 'string') return state;
  switch (kind) {
    case 'shopify_approval':
      return { ...state, approvals: upsertById(state.approvals, complete(EMPTY.approval, body)) };
    case 'shopify_store':
      return { ...state, stores: withStore(state.stores ?? [], complete(EMPTY.store, body)) };
    case 'shopify_agent':
      return { ...state, agents: upsertById(state.agents, complete(EMPTY.agent, body)) };
    case 'shopify_coding_task':
      return { ...state, tasks: upsertById(state.tasks, complete(EMPTY.task, body)) };
    case 'shopify_change':
      return { ...state, changes: sortChanges(upsertById(state.changes, complete(EMPTY.change, body))) };
    default:
      return state;
  }
}

/** Stands in for what a record lacks, so that no screen fails on it. A change of unknown risk asks like a risky one. */
const EMPTY = {
  approval: {
    storeId: '',
    shop: '',
    title: '',
    details: [],
    client: { kind: 'ostrel', label: '' },
    risk: 'high',
  },
  store: { shop: '', scopes: null, missingScopes: [], needsReconnect: false, confirmHighRisk: true },
  agent: { storeId: '', label: '', tokenPrefix: '' },
  task: { storeId: '', title: '', progress: [] },
  change: { storeId: '', title: '', entries: [], userErrors: [], client: { kind: 'ostrel', label: '' } },
} as const;

function complete<Row>(empty: object, body: unknown): Row {
  const known = Object.entries(recordOf(body)).filter(([name, value]) => value !== null || !(name in empty));
  return { ...empty, ...Object.fromEntries(known) } as Row;
}

/** At most one store is the default. */
const withStore = (stores: readonly ShopifyStore[], store: ShopifyStore): ShopifyStore[] =>
  upsertById(stores, store).map((known) =>
    store.isDefault && known.isDefault && known.id !== store.id ? { ...known, isDefault: false } : known,
  );
