/*
 * Checks the rules by which stores, approvals, changes, agents and tasks are sorted, worded and
 * masked. The builders below make complete records from a few given fields, and each test
 * overrides only what its rule depends on. Times are set relative to one fixed moment, which is
 * handed to the functions whose results depend on the current time.
 */
import type {
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { expect, test } from 'vitest';
import { commandRows, maskCommand, maskToken, tasksFor } from './store-agents';
import { approvalView, pendingApprovals, timeLeft, visibleApprovals } from './store-approvals';
import { changeView, restoreConflicts, restoreSteps } from './store-changes';
import {
  checkShopInput,
  defaultStore,
  hasConnected,
  healthView,
  launcherPrompt,
  launcherView,
  shopifyToolLabel,
  sortStores,
} from './store-views';

/**
 * Passed as `now` so that results don't hang on the real clock. `at` counts in seconds from here,
 * negative for the past; fractions work too, so `at(-5.9)` is 5900 ms earlier.
 */
const NOW = Date.parse('2026-03-04T12:00:00Z');
const at = (seconds: number) => new Date(NOW + seconds * 1000).toISOString();

/**
 * The id follows the given shop, which keeps several stores in one test apart. What is given is
 * spread last and so wins over the defaults.
 */
const store = (given: Partial<ShopifyStore>): ShopifyStore => ({
  id: given.shop ?? 'a',
  shop: 'acme.myshopify.com',
  state: 'connected',
  isDefault: false,
  installKind: 'oauth',
  scopes: ['write_products'],
  missingScopes: [],
  needsReconnect: false,
  approvalMode: 'storefront',
  confirmHighRisk: true,
  ...given,
});

/**
 * By default pending, created 10 seconds ago and open for 60 more, so a test that gives nothing
 * gets one that can still be decided.
 */
const approval = (given: Partial<ShopifyApproval>): ShopifyApproval => ({
  id: 'a',
  storeId: 's',
  shop: 'acme.myshopify.com',
  title: 'change 3 prices',
  details: [],
  risk: 'normal',
  status: 'pending',
  expiresAt: at(60),
  createdAt: at(-10),
  client: { kind: 'ostrel', label: '' },
  ...given,
});

test('the default store comes first, then those that need something', () => {
  const stores = [
    store({ shop: 'b' }),
    store({ shop: 'a' }),
    store({ shop: 'z', state: 'needs_attention' }),
    store({ shop: 'y', isDefault: true }),
  ];
  // `y` leads as the default although its name sorts late, `z` follows because it needs attention,
  // and only then does the name decide between `a` and `b`.
  expect(sortStores(stores).map(({ shop }) => shop)).toEqual(['y', 'z', 'a', 'b']);
  // The only store is chosen even though it is disconnected and not marked as default.
  expect(defaultStore([store({ state: 'disconnected' })])?.shop).toBe('acme.myshopify.com');
  expect(defaultStore(null)).toBeNull();
});

// The fourth address begins like a real shop but goes on to another domain, so matching only the
// beginning would let it pass. The last has a scheme and no host, and has to come out as invalid
// instead of throwing.
test.each<[string, string | undefined]>([
  [' ACME ', 'acme.myshopify.com'],
  ['https://acme.myshopify.com/admin?x=1', 'acme.myshopify.com'],
  ['acme.example.com', undefined],
  ['https://acme.myshopify.com.example.com', undefined],
  ['-acme', undefined],
  ['a'.repeat(62), undefined],
  ['http://', undefined],
])('%j is the shop %s', (typed, shop) => {
  expect(checkShopInput(typed)).toMatchObject(shop ? { kind: 'ok', shop } : { kind: 'invalid' });
});

// A failed check asks for attention but not for a new connection, while missing permissions ask
// for one, whether told by the flag or by the list. None of these stores has a time of a last
// check, hence the same text for all.
test.each<[Partial<ShopifyStore>, string, boolean]>([
  [{}, 'Connected', false],
  [{ lastCheckOk: false }, 'Needs attention', false],
  [{ needsReconnect: true }, 'Needs new permissions', true],
  [{ missingScopes: ['write_themes'] }, 'Needs new permissions', true],
  [{ state: 'disconnected' }, 'Disconnected', true],
])('a store with %j is "%s"', (given, label, reconnect) => {
  expect(healthView(store(given), NOW)).toMatchObject({ label, reconnect, checked: 'Never checked' });
});

test('what a store lacks permission for says so', () => {
  const rows = launcherView(store({}));
  // The default store has only `write_products`, which leaves these two rows enabled.
  expect(rows.filter(({ enabled }) => enabled).map(({ id }) => id)).toEqual(['overview', 'products']);
  expect(rows[2]?.reason).toBe('Needs permission for orders & returns. Reconnect to grant it.');
  expect(launcherView(null)[0]?.reason).toBe('Connect a store first.');
  expect(launcherPrompt('Hi', store({}), 2)).toBe('Hi (Store: acme.myshopify.com)');
  expect(shopifyToolLabel('mcp_version_restore')).toMatchObject({ write: true, icon: 'arrow-undo-outline' });
  // Plain objects inherit `constructor`, so a careless lookup by name would find something here
  // instead of null.
  expect(shopifyToolLabel('constructor')).toBeNull();
});

test('the riskiest is decided first, then the oldest; what was decided can be read a while', () => {
  // `over` expires exactly now and no longer counts as pending. `done` was decided 5900 ms ago and
  // is still within the 6000 ms, while `gone` has just reached them and drops out.
  const all = [
    approval({ id: 'new' }),
    approval({ id: 'old', createdAt: at(-99) }),
    approval({ id: 'high', risk: 'high' }),
    approval({ id: 'over', expiresAt: at(0) }),
    approval({ id: 'done', status: 'approved', decidedAt: at(-5.9) }),
    approval({ id: 'gone', status: 'denied', decidedAt: at(-6) }),
  ];
  expect(pendingApprovals(all, NOW).map(({ id }) => id)).toEqual(['high', 'old', 'new']);
  expect(visibleApprovals(all, NOW).map(({ id }) => id)).toEqual(['high', 'old', 'new', 'done']);
});

// Each row holds the store before, the store after, and whether that counts. A need that stays the
// same doesn't count, but a store that was well before and after does.
test.each([
  ['a new one', undefined, {}, true],
  ['one that was cut off', { state: 'needs_attention' }, {}, true],
  ['one that gets what it lacked', { missingScopes: ['a'] }, {}, true],
  ['one that still lacks as much', { missingScopes: ['a'] }, { missingScopes: ['a'] }, false],
  ['one that needs it still', { needsReconnect: true }, { needsReconnect: true }, false],
  ['one that was well before', {}, {}, true],
  ['one that is cut off', {}, { state: 'needs_attention' }, false],
] as const)('%s counts as connected: %4$s', (_, before, after, counts) => {
  // Lets undefined through, for a store that wasn't there before; `store` itself would throw on it
  // when reading `shop`.
  const of = (given: object | undefined) => given && store(given);
  expect(hasConnected(of(before), of(after))).toBe(counts);
});

// Minutes aren't turned into hours: 4500 / 60 gives 75. 245 is 4 minutes and 5 seconds, padded to
// two digits. 59.9 is rounded down, and 0.5 would become 0 but is raised to 1.
test.each([
  [4500, '75:00'],
  [245, '4:05'],
  [59.9, '59s'],
  [0.5, '1s'],
  [0, null],
])('%s seconds read %s', (seconds, text) => {
  expect(timeLeft(at(seconds), NOW)).toBe(text);
});

test('an approval is heard as it is seen', () => {
  // Exactly 60 seconds already read as minutes, "1:00". With a normal risk the first part would be
  // empty and left out, along with its full stop.
  expect(approvalView(approval({ risk: 'high' }), NOW).a11y).toBe(
    'High risk. Ruvo wants to change 3 prices. acme.myshopify.com. 1:00 left',
  );
  // The expiry is still 60 seconds away, but only a pending approval has time left, so the status
  // decides.
  expect(approvalView(approval({ status: 'cancelled' }), NOW).outcome).toBe('Cancelled');
});

/**
 * Without entries by default, so `change({})` is a completed change that has nothing to put back.
 */
const change = (given: Partial<ShopifyChange>): ShopifyChange => ({
  id: 'c',
  storeId: 's',
  seq: 1,
  title: 'Prices',
  status: 'completed',
  entries: [],
  userErrors: [],
  client: { kind: 'codex', label: 'Laptop' },
  risk: 'normal',
  createdAt: at(-60),
  ...given,
});

test('only what has a snapshot can be put back, and the rest says why', () => {
  const entry = { operation: 'update', type: 'Product', label: 'Mug', restorable: true } as const;
  expect(changeView(change({ entries: [entry, entry, entry] }), NOW)).toMatchObject({
    canRestore: true,
    whyNot: null,
    who: 'Laptop',
    summary: 'Product: Mug and 2 more',
  });
  expect(changeView(change({}), NOW).whyNot).toMatch(/^Recorded, but no before/);
  // What was restored already can't be restored again, even with a restorable entry, and no reason
  // is given since the status tells it.
  expect(changeView(change({ status: 'restored', entries: [entry] }), NOW)).toMatchObject({
    canRestore: false,
    whyNot: null,
  });
});

test('a restore says what it does, and what stands in its way', () => {
  // Both steps share these fields and differ in action and note. The conflict has no note, so its
  // label stands in for it; the empty second change shows that steps may be absent.
  const step = { operation: 'update', label: 'Price' };
  const plan = {
    dryRun: true as const,
    wouldRestore: 1,
    conflicts: 1,
    changes: [
      {
        steps: [
          { action: 'restore', ...step, note: 'From 12 to 10.' },
          { action: 'conflict', ...step },
        ],
      },
      {},
    ],
  };
  expect(restoreSteps(plan)).toEqual(['Put back Price. From 12 to 10.']);
  expect(restoreConflicts(plan)).toEqual(['Price']);
});

test('a token shows only how it begins', () => {
  // 7 characters and 43 more make 50. The mask keeps the first 12 and adds 16 dots, so it is 28
  // long.
  const token = `mrv_sa_${'x'.repeat(43)}`;
  expect(maskToken(token)).toBe(`mrv_sa_xxxxx${'•'.repeat(16)}`);
  // The token stands in the command twice, so replacing only the first would fail here.
  expect(maskCommand(`run ${token} ${token}`, token)).not.toContain(token);
  const commands = { url: 'u', env: 'e', claude_code: 'c', codex: 'x' };
  // Only the preferred row moves to the front; the others keep their order, as the sort is stable.
  expect(commandRows(commands, 'codex').map(({ id }) => id)).toEqual(['codex', 'url', 'env', 'claude_code']);
});

test('open tasks come first', () => {
  const task = (id: string, status: CodingTask['status'], seconds: number): CodingTask => ({
    id,
    storeId: 's',
    title: id,
    status,
    progress: [],
    createdAt: at(seconds),
  });
  // `done` is the newest and still comes last. Queued and claimed rank alike, so between the two
  // open ones the later time decides.
  const tasks = [task('done', 'done', 9), task('old', 'queued', -9), task('new', 'claimed', 0)];
  expect(tasksFor(tasks, 's').map(({ id }) => id)).toEqual(['new', 'old', 'done']);
});
