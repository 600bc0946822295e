/*
 * Turns store operations into HTTP requests under one base path and returns what the request
 * function promises. Calls go through one of two functions: the one handed in, or the same one
 * wrapped with another time limit, for operations that reach the shop itself. Answers are neither
 * checked nor reshaped here and failures aren't caught, so both reach the caller as they come.
 */
import type {
  AgentCreate,
  AgentCreated,
  ChangesPage,
  CodingAgent,
  CodingTask,
  RestorePlan,
  ShopifyApproval,
  ShopifyConfig,
  ShopifyStore,
  ShopifyStorePatch,
} from '@ruvo/protocol/stores/store-records';
import { qs } from '../calls/query-string';
import { del, patch, path, post, withLimit } from '../calls/request-options';
import { OUTSIDE_LIMIT_MS } from '../calls/time-limit';
import type { ApiRequest } from '../client-options';

const BASE = '/v1/shopify';
/** Without a body. */
const POST = { method: 'POST' } as const;

interface ChangesAsked {
  storeId?: string;
  limit?: number;
  before?: string;
}

/** The calls of store operations. */
export class ShopifyApi {
  /** For what the shop itself is asked or told. */
  private readonly outside: ApiRequest;

  constructor(private readonly api: ApiRequest) {
    this.outside = withLimit(api, OUTSIDE_LIMIT_MS);
  }

  config(): Promise<ShopifyConfig> {
    return this.api(`${BASE}/config`);
  }

  stores(): Promise<ShopifyStore[]> {
    return this.api(`${BASE}/stores`);
  }

  /** Gives the platform's page on which the user allows the connection. */
  connectStart(shop: string): Promise<{ url: string }> {
    return this.outside(`${BASE}/connect/start`, post({ shop }));
  }

  /**
   * The token travels in the body and should stay there: addresses tend to end up in logs and
   * histories.
   */
  connectToken(shop: string, token: string): Promise<ShopifyStore> {
    return this.outside(`${BASE}/connect/token`, post({ shop, token }));
  }

  /**
   * The base is joined outside the tag, so `path` receives only the id as an inserted value. The
   * other calls with an id follow the same pattern.
   */
  checkStore(id: string): Promise<ShopifyStore> {
    return this.outside(BASE + path`/stores/${id}/check`, POST);
  }

  patchStore(id: string, change: ShopifyStorePatch): Promise<ShopifyStore> {
    return this.api(BASE + path`/stores/${id}`, patch(change));
  }

  disconnectStore(id: string): Promise<unknown> {
    return this.api(BASE + path`/stores/${id}`, del());
  }

  approvals(status = 'pending'): Promise<ShopifyApproval[]> {
    return this.api(BASE + path`/approvals?status=${status}`);
  }

  /**
   * Approving and denying differ only in the flag; both wait with the outside limit.
   */
  decideApproval(id: string, approve: boolean): Promise<ShopifyApproval> {
    return this.outside(BASE + path`/approvals/${id}/decide`, post({ approve }));
  }

  /**
   * Callable without arguments: a filter that isn't given reaches `qs` as undefined.
   */
  changes({ storeId, limit, before }: ChangesAsked = {}): Promise<ChangesPage> {
    return this.api(`${BASE}/changes${qs({ storeId, limit, before })}`);
  }

  /** `dryRun` only tells what would happen; `force` overrides what has changed since. */
  restoreChange(
    id: string,
    options: { dryRun?: true; force?: boolean } = {},
  ): Promise<RestorePlan | { message?: string }> {
    return this.outside(BASE + path`/changes/${id}/restore`, post(options));
  }

  agents(storeId: string): Promise<CodingAgent[]> {
    return this.api(BASE + path`/stores/${storeId}/agents`);
  }

  createAgent(storeId: string, body: AgentCreate): Promise<AgentCreated> {
    return this.api(BASE + path`/stores/${storeId}/agents`, post(body));
  }

  revokeAgent(id: string): Promise<unknown> {
    return this.api(BASE + path`/agents/${id}`, del());
  }

  /**
   * Unlike `agents`, this names the store in the query and can go without one, so a caller that
   * wants the tasks of one store has to pass its id.
   */
  codingTasks(storeId?: string): Promise<CodingTask[]> {
    return this.api(`${BASE}/coding-tasks${qs({ storeId })}`);
  }

  cancelCodingTask(id: string): Promise<CodingTask> {
    return this.api(BASE + path`/coding-tasks/${id}/cancel`, POST);
  }
}
