import type { CodingAgent, ShopifyApproval, ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { beforeEach, expect, test, vi } from 'vitest';
import { ostrel } from '#/state/connection/ostrel';
import {
  changeStore,
  createAgent,
  decideApproval,
  disconnectStore,
  forgetStores,
  getShopify,
  refreshAgents,
  refreshShopifyApprovals,
  refreshStores,
  tellOf,
} from './stores-state';

vi.mock('#/state/account/account-signal', () => {
  const { signal } = new AbortController();
  return { accountSignal: () => signal };
});

const { shopify } = ostrel;
const store = (id: string, given: Partial<ShopifyStore> = {}) =>
  ({
    id,
    shop: id,
    state: 'connected',
    approvalMode: 'storefront',
    missingScopes: [],
    ...given,
  }) as ShopifyStore;
const approval = (id: string, status = 'pending') => ({ id, status, storeId: 'a' }) as ShopifyApproval;
const agent = (id: string) => ({ id, storeId: 'a' }) as CodingAgent;

/** An answer that comes when the test lets it. */
function late<T>() {
  let resolve = (_answer: T) => {};
  const promise = new Promise<T>((take) => {
    resolve = take;
  });
  return { promise, resolve };
}

const modes = () => getShopify().stores?.map(({ id, approvalMode }) => `${id} ${approvalMode}`);
const statuses = () => getShopify().approvals.map(({ id, status }) => `${id} ${status}`);

beforeEach(async () => {
  forgetStores();
  vi.spyOn(shopify, 'stores').mockResolvedValue([store('a'), store('b')]);
  await refreshStores();
});

test('an older answer undoes no save, no event and no disconnect', async () => {
  const answer = late<ShopifyStore[]>();
  vi.spyOn(shopify, 'stores').mockReturnValue(answer.promise);
  const load = refreshStores();
  await changeStore(async () => store('a', { approvalMode: 'all_mutations' }));
  vi.spyOn(shopify, 'disconnectStore').mockResolvedValue({});
  await disconnectStore('b');
  tellOf('shopify_store', store('c'));
  answer.resolve([store('a', { approvalMode: 'full_auto' }), store('b')]);
  await load;
  expect(modes()?.sort()).toEqual(['a all_mutations', 'c storefront']);
  // What the server says of it afterwards doesn't bring it back.
  tellOf('shopify_store', store('b', { state: 'disconnected' }));
  expect(modes()).toHaveLength(2);
});

test('when an event came during a save, the service is asked how it stands', async () => {
  const saved = late<ShopifyStore>();
  const save = changeStore(() => saved.promise);
  tellOf('shopify_store', store('a', { approvalMode: 'all_mutations' }));
  vi.spyOn(shopify, 'stores').mockResolvedValue([store('a', { approvalMode: 'full_auto' })]);
  saved.resolve(store('a', { approvalMode: 'storefront' }));
  await save;
  await vi.waitFor(() => expect(modes()).toEqual(['a full_auto']));
});

test('only what waited when the load began can be gone after it', async () => {
  for (const id of ['old', 'mine']) tellOf('shopify_approval', approval(id));
  const answer = late<ShopifyApproval[]>();
  vi.spyOn(shopify, 'approvals').mockReturnValue(answer.promise);
  const load = refreshShopifyApprovals();
  vi.spyOn(shopify, 'decideApproval').mockResolvedValue(approval('mine', 'approved'));
  await decideApproval('mine', true);
  tellOf('shopify_approval', approval('new'));
  answer.resolve([approval('mine')]);
  await load;
  expect(statuses().sort()).toEqual(['mine approved', 'new pending']);
  expect(getShopify().approvals.find(({ id }) => id === 'mine')?.decidedAt).toBeTruthy();
});

test('a late answer brings back no change to a store that was disconnected', async () => {
  const answer = late<ShopifyApproval[]>();
  vi.spyOn(shopify, 'approvals').mockReturnValue(answer.promise);
  const load = refreshShopifyApprovals();
  vi.spyOn(shopify, 'disconnectStore').mockResolvedValue({});
  await disconnectStore('a');
  answer.resolve([approval('x')]);
  await load;
  expect(statuses()).toEqual([]);
});

test('a late answer makes no second default store', async () => {
  tellOf('shopify_store', store('a', { isDefault: true }));
  const answer = late<ShopifyStore[]>();
  vi.spyOn(shopify, 'stores').mockReturnValue(answer.promise);
  const load = refreshStores();
  tellOf('shopify_store', store('b', { isDefault: true }));
  answer.resolve([store('a', { isDefault: true }), store('b')]);
  await load;
  expect(getShopify().stores?.flatMap(({ id, isDefault }) => (isDefault ? id : []))).toEqual(['b']);
});

test('of two loads, the later one counts', async () => {
  const older = late<CodingAgent[]>();
  vi.spyOn(shopify, 'agents')
    .mockReturnValueOnce(older.promise)
    .mockResolvedValue([agent('new')]);
  const loads = [refreshAgents('a'), refreshAgents('a')];
  await vi.waitFor(() => expect(shopify.agents).toHaveBeenCalled());
  older.resolve([agent('gone')]);
  await Promise.all(loads);
  expect(getShopify().agents.map(({ id }) => id)).toEqual(['new']);
});

test('a failed load keeps what is known, and says so until the next', async () => {
  vi.spyOn(shopify, 'stores').mockRejectedValueOnce(new Error('The shops are being counted.'));
  await refreshStores();
  expect(getShopify()).toMatchObject({
    stores: [{ id: 'a' }, { id: 'b' }],
    error: 'The shops are being counted.',
  });
  await refreshStores();
  expect(getShopify().error).toBeNull();
});

test('an agent whose token never came can still be revoked', async () => {
  vi.spyOn(shopify, 'agents').mockResolvedValue([agent('other')]);
  await refreshAgents('a');
  vi.spyOn(shopify, 'createAgent').mockRejectedValue(new Error('lost'));
  vi.spyOn(shopify, 'agents').mockResolvedValue([agent('made'), agent('other')]);
  await expect(createAgent('a', { kind: 'codex', label: 'Codex' })).rejects.toThrow('lost');
  await vi.waitFor(() => expect(getShopify().agents.map(({ id }) => id)).toEqual(['made', 'other']));
});

test('a record that lacks something brings no screen down', () => {
  tellOf('shopify_approval', { id: 'x', status: 'pending', details: null });
  expect(getShopify().approvals[0]).toMatchObject({ risk: 'high', details: [], client: { kind: 'ostrel' } });
  tellOf('shopify_agent', { id: 5 });
  expect(getShopify().agents).toEqual([]);
});
