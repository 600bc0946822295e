import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type {
  AgentCreated,
  CodingAgent,
  ShopifyApproval,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { changeStore, createAgent, decide, disconnectStore } from './store-actions';
import { agents, approvals, onStoreNews, stores } from './stores-state';

const { shopify } = ostrel;
const tell = () => {};
const store = (id: string, given: Partial<ShopifyStore> = {}) =>
  ({ id, shop: id, state: 'connected', approvalMode: 'storefront', ...given }) as ShopifyStore;
const approval = (id: string, status = 'pending') => ({ id, status, storeId: 'a' }) as ShopifyApproval;

/** An answer that comes when the test lets it. */
function late<T>() {
  let resolve = (_answer: T) => {};
  const promise = new Promise<T>((take) => {
    resolve = take;
  });
  return { promise, resolve };
}

/** The work was done, and a gateway answered in the service's place. */
const lost = () => new OstrelApiError(504, 'http_504', 'Gateway Time-out');

const modes = () => [...stores.get().rows.values()].map(({ id, approvalMode }) => `${id} ${approvalMode}`);
const statuses = () => [...approvals.get().rows.values()].map(({ id, status }) => `${id} ${status}`);

beforeEach(async () => {
  vi.restoreAllMocks();
  beginAccount();
  vi.spyOn(shopify, 'stores').mockResolvedValue([store('a'), store('b')]);
  vi.spyOn(shopify, 'approvals').mockResolvedValue([]);
  await stores.reload();
});
afterEach(() => {
  endAccount();
  for (const list of [stores, approvals, agents]) list.reset();
});

test('an older answer undoes no save, no event and no disconnect', async () => {
  const answer = late<ShopifyStore[]>();
  vi.spyOn(shopify, 'stores').mockReturnValue(answer.promise);
  const load = stores.reload();
  vi.spyOn(shopify, 'patchStore').mockResolvedValue(store('a', { approvalMode: 'all_mutations' }));
  await changeStore(store('a'), { approvalMode: 'all_mutations' }, tell);
  vi.spyOn(shopify, 'disconnectStore').mockResolvedValue({});
  await disconnectStore('b', tell);
  onStoreNews(store('c'));
  answer.resolve([store('a', { approvalMode: 'full_auto' }), store('b')]);
  await load;
  expect(modes().sort()).toEqual(['a all_mutations', 'c storefront']);
  // What the server says of it afterwards doesn't bring it back.
  onStoreNews(store('b', { state: 'disconnected' }));
  expect(modes()).toHaveLength(2);
});

test('there is one default store, whatever comes late', async () => {
  onStoreNews(store('a', { isDefault: true }));
  const answer = late<ShopifyStore[]>();
  vi.spyOn(shopify, 'stores').mockReturnValue(answer.promise);
  const load = stores.reload();
  onStoreNews(store('b', { isDefault: true }));
  answer.resolve([store('a', { isDefault: true }), store('b')]);
  await load;
  const defaults = [...stores.get().rows.values()].filter(({ isDefault }) => isDefault);
  expect(defaults.map(({ id }) => id)).toEqual(['b']);
});

test.each([
  ['arrived all the same', 'approved', undefined],
  ['came after somebody else’s', 'denied', 'already decided'],
])('an answer that got lost %s', async (_, status, failure) => {
  approvals.hear(approval('x'));
  const send = vi.spyOn(shopify, 'decideApproval').mockRejectedValue(lost());
  vi.spyOn(shopify, 'approvals').mockImplementation(async (list) =>
    list === status ? [approval('x', status)] : [],
  );
  const deciding = decide(approvals.find('x')!, true, tell);
  if (failure) await expect(deciding).rejects.toThrow(failure);
  else await deciding;
  expect(statuses()).toEqual([`x ${status}`]);
  expect(send).toHaveBeenCalledTimes(1);
});

test('nothing is allowed that its reader hasn’t seen', async () => {
  const waiting = vi.spyOn(shopify, 'approvals').mockResolvedValue([approval('x')]);
  await approvals.reload();
  const shown = approvals.find('x')!;
  // Nobody has told of the change.
  waiting.mockResolvedValue([{ ...approval('x'), title: 'delete all' }]);
  const send = vi.spyOn(shopify, 'decideApproval');
  await expect(decide(shown, true, tell)).rejects.toThrow('has changed');
  expect(send).not.toHaveBeenCalled();
});

test('an agent whose token got lost can still be revoked', async () => {
  const made = {
    id: 'made',
    storeId: 'a',
    kind: 'codex',
    label: 'Studio',
    createdAt: '1970-01-01T00:00:01Z',
  };
  vi.spyOn(shopify, 'agents').mockResolvedValue([made as CodingAgent]);
  const create = vi.spyOn(shopify, 'createAgent').mockRejectedValue(lost());
  const wish = { kind: 'codex', label: 'Studio' } as const;
  await expect(createAgent('a', wish, tell)).rejects.toThrow('token got lost');
  expect([...agents.get().rows.keys()]).toEqual(['made']);
  create.mockResolvedValue({ agent: { ...made, id: 'next' }, token: 't' } as AgentCreated);
  expect(await createAgent('a', wish, tell)).toMatchObject({ token: 't' });
});

test('a record that lacks something brings no screen down', () => {
  approvals.hear({ id: 'x', status: 'pending', details: null });
  expect(approvals.find('x')).toMatchObject({ risk: 'high', details: [], client: { kind: 'ostrel' } });
  agents.hear({ id: 5 });
  expect(agents.get().rows.size).toBe(0);
});
