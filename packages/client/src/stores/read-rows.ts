// Reads what the service tells of stores. Null for what is none.

import type {
  CodingAgent,
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { rowReader } from '../calls/read-rows';

const RUVO = { kind: 'ostrel', label: '' };

export const readStore = rowReader<ShopifyStore>({
  shop: '',
  scopes: null,
  missingScopes: [],
  needsReconnect: false,
  confirmHighRisk: true,
});

/** A change of unknown risk asks like a risky one. */
export const readApproval = rowReader<ShopifyApproval>({
  storeId: '',
  shop: '',
  title: '',
  details: [],
  client: RUVO,
  risk: 'high',
});

export const readAgent = rowReader<CodingAgent>({ storeId: '', label: '', tokenPrefix: '' });
export const readTask = rowReader<CodingTask>({ storeId: '', title: '', progress: [] });
export const readChange = rowReader<ShopifyChange>({
  storeId: '',
  title: '',
  entries: [],
  userErrors: [],
  client: RUVO,
});
