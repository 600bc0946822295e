// The online shops of an account: what the assistant and coding agents want to change there, and what they have changed.

import { randomBytes, randomUUID } from 'node:crypto';
import { AGENT_TOKEN_PREFIX_LEN, MAX_ACTIVE_AGENTS } from '@ruvo/protocol/stores/coding-agents';
import { SHOPIFY_SCOPES, shopifyMissingScopes } from '@ruvo/protocol/stores/scopes';
import type {
  AgentCreate,
  CodingAgent,
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyStore,
  ShopifyStorePatch,
} from '@ruvo/protocol/stores/store-records';
import { capitalized } from '@ruvo/protocol/values/capitalized';
import { changeLink, cutLink } from '../connections/links';
import { ownState } from '../own-state';
import { notFound, Refusal } from '../refusal';
import type { Account } from '../world';
import { PAST_CHANGES } from './past-changes';

const HOUR_MS = 3_600_000;

const iso = (ms = Date.now()) => new Date(ms).toISOString();

/**
 * Returns the row itself and not a copy: callers change it in place, and the list shows the
 * change.
 */
function found<Row extends { id: string }>(rows: readonly Row[], id: string, thing: string): Row {
  const row = rows.find((one) => one.id === id);
  if (!row) throw notFound(thing);
  return row;
}

/**
 * Holds the state of one account's shops and announces what changes in it to the account's
 * devices. `all` is in the order of connecting; the other lists are newest first, because rows are
 * put in at the front. Callers depend on both orders: paging needs the newest change first, and
 * `all[0]` serves as the fallback store.
 */
class Shops {
  readonly all: ShopifyStore[] = [];
  readonly approvals: ShopifyApproval[] = [];
  readonly changes: ShopifyChange[] = [];
  readonly agents: CodingAgent[] = [];
  readonly tasks: CodingTask[] = [];
  /**
   * Grows by one with each recorded change and isn't reset, so it can serve as the cursor for
   * paging.
   */
  #seq = 0;

  constructor(private readonly account: Account) {}

  /** `scopes` is what the shop's owner allows. */
  connect(shop: string, installKind: 'oauth' | 'token', scopes: string[]): ShopifyStore {
    const known = this.all.find((one) => one.shop === shop);
    // The order of the spread matters. What stands above `...known` are defaults for a new shop,
    // which a reconnected one overrides with its own id, name and settings. What stands below is
    // set afresh each time. The first shop becomes the default; a second one finds one in the list
    // and doesn't.
    const store: ShopifyStore = {
      id: randomUUID(),
      shop,
      name: shop === SEEDED_SHOP ? 'Harbour House Shop' : null,
      isDefault: this.all.length === 0,
      plan: 'Basic',
      currency: 'USD',
      approvalMode: 'storefront',
      confirmHighRisk: true,
      ...known,
      state: 'connected',
      installKind,
      scopes,
      missingScopes: shopifyMissingScopes(scopes),
      needsReconnect: false,
      lastCheckAt: iso(),
      lastCheckOk: true,
      lastCheckError: null,
    };
    // A reconnected shop keeps its place in the list.
    if (known) this.all.splice(this.all.indexOf(known), 1, store);
    else this.all.push(store);
    this.account.announce('shopify_store', store);
    changeLink(this.account, 'shopify', { state: 'connected', account: store.name ?? shop });
    return store;
  }

  find = (id: string) => found(this.all, id, 'store');

  change(id: string, changes: ShopifyStorePatch | Partial<ShopifyStore>): ShopifyStore {
    const store = this.find(id);
    // The flag is cleared on all shops first, this one included, and then set by the assignment,
    // so that no two are the default.
    if (changes.isDefault) for (const other of this.all) other.isDefault = false;
    Object.assign(store, changes);
    this.account.announce('shopify_store', store);
    return store;
  }

  disconnect(id: string) {
    const store = this.find(id);
    // Taken out first, so that the later steps see just the shops that remain.
    this.all.splice(this.all.indexOf(store), 1);
    // Revoked agents stay in the list with `revokedAt` set. Revoking also cancels the tasks that
    // they had claimed.
    for (const agent of this.agents.filter(({ storeId }) => storeId === id)) this.revoke(agent.id);
    // Questions that are still open can't be carried out any more. Unlike a decision, this leaves
    // no entry among the changes.
    for (const approval of this.approvals.filter((one) => one.storeId === id && one.status === 'pending')) {
      this.#settle(approval, 'cancelled');
    }
    // The shop connected longest ago takes over as the default. `store` is out of the list but
    // still holds its old flag.
    if (store.isDefault && this.all[0]) this.change(this.all[0].id, { isDefault: true });
    // Announces a copy with the new state, as the row itself is gone from the list.
    this.account.announce('shopify_store', { ...store, state: 'disconnected' });
    // The link stands for all shops together, so it is cut with the last one.
    if (this.all.length === 0) cutLink(this.account, 'shopify');
  }

  /** Somebody wants to change the default store, unless `given` names another. With the id of a question it takes its place. */
  raise(given: Partial<ShopifyApproval>): ShopifyApproval {
    const store = this.all.find(({ id }) => id === given.storeId) ?? this.all[0];
    if (!store) throw notFound('store');
    const approval: ShopifyApproval = {
      id: randomUUID(),
      storeId: store.id,
      shop: store.shop,
      title: 'lower the price of 3 products',
      details: [],
      risk: 'normal',
      status: 'pending',
      createdAt: iso(),
      expiresAt: iso(Date.now() + HOUR_MS),
      client: { kind: 'ostrel', label: 'Ruvo' },
      ...given,
    };
    // Without an id in `given`, the fresh one matches nothing and the approval is simply added.
    // With a known id the old row goes and the new one moves to the front.
    const before = this.approvals.findIndex(({ id }) => id === approval.id);
    if (before >= 0) this.approvals.splice(before, 1);
    this.approvals.unshift(approval);
    this.account.announce('shopify_approval', approval);
    return approval;
  }

  /**
   * Writes status and time together and announces the row. It checks nothing: callers make sure
   * that the approval is still pending.
   */
  #settle(approval: ShopifyApproval, status: ShopifyApproval['status']) {
    Object.assign(approval, { status, decidedAt: iso() });
    this.account.announce('shopify_approval', approval);
  }

  decide(id: string, approve: boolean): ShopifyApproval {
    const approval = found(this.approvals, id, 'approval');
    // No timer ends an approval, so its age is checked here. One raised at 10:00 expires at 11:00;
    // a decision at 11:01 is refused although its status still reads "pending".
    if (approval.status !== 'pending' || Date.parse(approval.expiresAt) < Date.now()) {
      throw new Refusal(409, 'already_decided', 'This was decided already.');
    }
    this.#settle(approval, approve ? 'approved' : 'denied');
    const { storeId, title, details, risk, client, reason } = approval;
    // A denial goes into the history as well. Each detail becomes one restorable entry, so an
    // approved change with three details can later be restored in three steps.
    this.record(storeId, {
      title: capitalized(title),
      status: approve ? 'completed' : 'denied',
      entries: details.map((label) => ({ operation: 'update', type: 'Product', label, restorable: true })),
      approval: approve ? 'approved' : 'denied',
      risk,
      client,
      reason,
    });
    return approval;
  }

  /**
   * `given` comes last and overrides the defaults; `seedShop` uses that to date changes in the
   * past.
   */
  record(storeId: string, given: Partial<ShopifyChange>): ShopifyChange {
    this.#seq += 1;
    const change: ShopifyChange = {
      id: randomUUID(),
      storeId,
      seq: this.#seq,
      title: 'A change',
      status: 'completed',
      entries: [],
      userErrors: [],
      client: { kind: 'ostrel', label: 'Ruvo' },
      risk: 'normal',
      createdAt: iso(),
      ...given,
    };
    this.changes.unshift(change);
    this.account.announce('shopify_change', change);
    return change;
  }

  /** Those that were changed again since can only be forced back. */
  restore(id: string, { dryRun = false, force = false }) {
    const change = found(this.changes, id, 'change');
    // Entries that can't be restored are left out. A note marks an entry as a conflict. In the
    // seeded history, the banner change gives one conflict and nothing to restore, and the towel
    // change gives two to restore and no conflict.
    const steps = change.entries
      .filter(({ restorable }) => restorable)
      .map(({ operation, label, note }) =>
        note ? { action: 'conflict', operation, label, note } : { action: 'restore', operation, label },
      );
    const conflicts = steps.filter(({ action }) => action === 'conflict').length;
    // A dry run returns before anything is changed and reports conflicts instead of refusing.
    if (dryRun) {
      return { dryRun: true, wouldRestore: steps.length - conflicts, conflicts, changes: [{ steps }] };
    }
    if (conflicts > 0 && !force) throw new Refusal(409, 'conflict', 'The store changed since.');
    change.status = 'restored';
    this.account.announce('shopify_change', change);
    // The restoring is itself a change, with a new `seq` and no entries, so there is nothing in it
    // to restore.
    this.record(change.storeId, {
      title: `Restored: ${change.title}`,
      client: { kind: 'user', label: 'You' },
    });
    return {};
  }

  connectAgent(storeId: string, { kind, label }: AgentCreate) {
    // Revoked agents don't count towards the limit, and the limit holds for each store separately.
    const active = this.agents.filter((agent) => agent.storeId === storeId && !agent.revokedAt);
    if (active.length >= MAX_ACTIVE_AGENTS) throw new Refusal(409, 'agent_limit', 'There are too many.');
    // 32 random bytes make 43 characters after the prefix. The caller gets the whole token; the
    // agent's row keeps just the first characters, to tell tokens apart.
    const token = `mrv_sa_${randomBytes(32).toString('base64url')}`;
    const agent: CodingAgent = {
      id: randomUUID(),
      storeId,
      shop: this.find(storeId).shop,
      kind,
      label,
      tokenPrefix: token.slice(0, AGENT_TOKEN_PREFIX_LEN),
      connected: false,
      createdAt: iso(),
    };
    this.agents.unshift(agent);
    this.account.announce('shopify_agent', agent);
    return { agent, token };
  }

  revoke(id: string) {
    const agent = found(this.agents, id, 'agent');
    Object.assign(agent, { revokedAt: iso(), connected: false });
    this.account.announce('shopify_agent', agent);
    // A task remembers its agent by label, so that is what is compared. Queued tasks are left for
    // another agent. Checking for "claimed" first keeps `cancel` from throwing.
    for (const task of this.tasks) {
      if (task.status === 'claimed' && task.claimedBy?.label === agent.label) this.cancel(task.id);
    }
  }

  /** The assistant hands a job to whichever agent has time. */
  delegate(title: string): CodingTask {
    const storeId = this.all[0]?.id;
    if (!storeId) throw notFound('store');
    const task: CodingTask = {
      id: randomUUID(),
      storeId,
      title,
      status: 'queued',
      progress: [],
      createdAt: iso(),
    };
    this.tasks.unshift(task);
    this.account.announce('shopify_coding_task', task);
    return task;
  }

  /** An agent takes the job, or has got further with it. */
  work(taskId: string, text: string) {
    const task = found(this.tasks, taskId, 'task');
    // Agents are newest first, so the job goes to the one connected last among those of this store
    // that aren't revoked.
    const agent = this.agents.find(({ storeId, revokedAt }) => storeId === task.storeId && !revokedAt);
    if (!agent) throw notFound('agent');
    // An agent counts as connected from its first work on, not from the moment its token is made.
    Object.assign(agent, { connected: true, lastSeenAt: iso(), lastToolName: 'coding_task_status' });
    Object.assign(task, { status: 'claimed', claimedBy: { label: agent.label } });
    task.progress.push({ text });
    this.account.announce('shopify_agent', agent);
    this.account.announce('shopify_coding_task', task);
  }

  cancel(id: string): CodingTask {
    const task = found(this.tasks, id, 'task');
    // Any other status counts as ended, so cancelling twice is refused the second time.
    if (task.status !== 'queued' && task.status !== 'claimed') {
      throw new Refusal(409, 'conflict', 'This task has ended already.');
    }
    task.status = 'cancelled';
    this.account.announce('shopify_coding_task', task);
    return task;
  }
}

export const shopsOf = ownState((account: Account) => new Shops(account));

/**
 * Declared below the class that uses it, which works because `connect` reads it when called, after
 * the module has loaded.
 */
const SEEDED_SHOP = 'harbour-house.myshopify.com';

export function seedShop(account: Account) {
  const shops = shopsOf(account);
  const { id } = shops.connect(SEEDED_SHOP, 'oauth', SHOPIFY_SCOPES.core);
  // Must run from oldest to newest: each record goes to the front and takes the next `seq`. In a
  // new account the change of 90 hours ago gets 1 and the one of 3 hours ago gets 4, which puts it
  // first in the list.
  for (const { hoursAgo, ...change } of PAST_CHANGES) {
    shops.record(id, { ...change, createdAt: iso(Date.now() - hoursAgo * HOUR_MS) });
  }
}
