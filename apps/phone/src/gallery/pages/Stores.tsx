/*
 * Fills the cards and rows of the shop feature with made-up records: approvals, a change and its
 * restoring, a new agent's token, a store, coding agents and ideas. The records are constants that
 * hang together by the store's id, and their times are counted from one fixed moment. That moment
 * is also passed as now to the cards and rows that take it. Handlers do nothing, so a press
 * changes none of the records.
 */
import type {
  AgentCreated,
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyStore,
} from '@ruvo/protocol/stores/store-records';
import { AgentRow } from '#/features/stores/agents/AgentRow';
import { TaskRow } from '#/features/stores/agents/TaskRow';
import { TokenReveal } from '#/features/stores/agents/TokenReveal';
import { ModeCard } from '#/features/stores/approvals/ModeCard';
import { ShopifyApprovalCard } from '#/features/stores/approvals/ShopifyApprovalCard';
import { ConnectStore } from '#/features/stores/connect/ConnectStore';
import { HealthCard } from '#/features/stores/detail/HealthCard';
import { ManageCard } from '#/features/stores/detail/ManageCard';
import { ChangeRow } from '#/features/stores/history/ChangeRow';
import { RestorePreview } from '#/features/stores/history/RestorePreview';
import { Launcher } from '#/features/stores/launcher/Launcher';
import { Specimen } from '#/gallery/Specimen';

/**
 * A fixed moment instead of the clock, so that ages and remaining times measured against it come
 * out the same on any day.
 */
const NOW = Date.parse('2026-03-04T12:00:00Z');
/**
 * Minutes before or after NOW: at(4) is 2026-03-04T12:04:00.000Z and at(-1) is 11:59 on that day.
 */
const at = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();

/**
 * A pending approval with four minutes left. The given fields are spread last and so win over
 * these; details is replaced as a whole, not added to.
 */
const approval = (given: Partial<ShopifyApproval>): ShopifyApproval => ({
  id: 'a',
  storeId: 's',
  shop: 'harbour-house.myshopify.com',
  title: 'lower the price of 3 products',
  details: ['Beach towel, blue: $24.00 → $19.00', 'Mug: $12.00 → $9.00'],
  risk: 'normal',
  status: 'pending',
  createdAt: at(0),
  expiresAt: at(4),
  client: { kind: 'codex', label: 'Studio' },
  ...given,
});

/**
 * Long enough to show what a list of 500 lines does to a card. It serves as the steps of the
 * restore preview too.
 */
const PRICES = Array.from({ length: 500 }, (_, index) => `Postcard ${index + 1}: $1.50 → $2.00`);

/**
 * Besides an ordinary one, these are a very long list, a high risk with a long title, one already
 * approved, and one that ran out a minute before NOW while its status still says pending. The
 * reason of the third ends in U+202E, the character that forces the text after it to run from
 * right to left; it shows whether that stays inside the reason.
 */
const APPROVALS = [
  approval({}),
  approval({ title: 'raise the price of 500 postcards', details: PRICES }),
  approval({
    title: 'refund 12 orders from the week in which the ferry did not run, and tell their buyers',
    reason: 'The delivery of 2 May was lost.\u202E',
    risk: 'high',
    client: { kind: 'ostrel', label: '' },
  }),
  approval({ status: 'approved', details: [] }),
  approval({ expiresAt: at(-1), details: [] }),
];

/**
 * Made 200 minutes before NOW, at 08:40. Both entries can be restored.
 */
const CHANGE: ShopifyChange = {
  id: 'c',
  storeId: 's',
  seq: 1,
  title: 'Put 20% off the beach towels',
  status: 'completed',
  approval: 'approved',
  risk: 'high',
  entries: [
    { operation: 'update', type: 'Product', label: 'Beach towel', restorable: true },
    { operation: 'update', type: 'Product', label: 'Mug', restorable: true },
  ],
  userErrors: [],
  client: { kind: 'ostrel', label: '' },
  createdAt: at(-200),
};

/**
 * A made-up value. The agent's tokenPrefix below repeats its first twelve characters by hand, so a
 * change to one needs the same change in the other.
 */
const TOKEN = 'mrv_sa_of-the-gallery-alone';
/**
 * The agent as it stands right after its making, not connected yet. The agent rows further down
 * reuse it with other fields laid over it.
 */
const CREATED: AgentCreated = {
  agent: {
    id: 'g',
    storeId: 's',
    shop: 'harbour-house.myshopify.com',
    kind: 'codex',
    label: 'Studio',
    tokenPrefix: 'mrv_sa_of-th',
    connected: false,
    createdAt: at(0),
  },
  token: TOKEN,
  commands: {
    url: 'https://ruvo.example/mcp/shopify',
    env: `export MORVANE_SHOP_TOKEN=${TOKEN}`,
    claude_code: `claude mcp add morvane-shop --header "Authorization: Bearer ${TOKEN}"`,
    codex: 'codex mcp add morvane-shop',
  },
};

/**
 * Connected and healthy at the last check, yet short of two scopes, so both facts have to be told
 * at once. High risks are still confirmed although the mode is full_auto.
 */
const STORE: ShopifyStore = {
  id: 's',
  shop: 'harbour-house.myshopify.com',
  state: 'connected',
  isDefault: false,
  installKind: 'oauth',
  plan: 'Basic',
  currency: 'USD',
  scopes: ['write_products', 'write_customers'],
  missingScopes: ['write_orders', 'write_themes'],
  lastCheckAt: at(-3),
  lastCheckOk: true,
  needsReconnect: false,
  approvalMode: 'full_auto',
  confirmHighRisk: true,
};

const TASK: CodingTask = {
  id: 't',
  storeId: 's',
  title: 'Make the menu stick to the top of every page',
  status: 'claimed',
  progress: [{ text: 'Reading sections/header.liquid' }],
  claimedBy: { label: 'Studio' },
  createdAt: at(-12),
};

const nothing = () => {};

/**
 * The approvals share one id, and three of them share a title, so the key joins title, status and
 * expiry to keep them apart. Of the two agent rows, one was seen a minute before NOW and the other
 * was revoked then. The launcher is given null for its store.
 */
export const Stores = () => (
  <>
    <Specimen title="Changes to allow">
      {APPROVALS.map((one) => (
        <ShopifyApprovalCard key={one.title + one.status + one.expiresAt} approval={one} now={NOW} />
      ))}
    </Specimen>
    <Specimen title="What was changed">
      <ChangeRow change={CHANGE} now={NOW} onHold={nothing} />
      <RestorePreview
        plan={{ dryRun: true, wouldRestore: 1, conflicts: 1 }}
        steps={PRICES}
        conflicts={['Mug was edited by Ana yesterday.']}
        isBusy={false}
        onRestore={nothing}
        onCancel={nothing}
      />
    </Specimen>
    <Specimen title="A new agent's token">
      <TokenReveal created={CREATED} onClose={nothing} />
    </Specimen>
    <Specimen title="A store">
      <HealthCard store={STORE} onReconnect={nothing} />
      <ModeCard store={STORE} />
      <ManageCard store={STORE} />
    </Specimen>
    <Specimen title="Connecting one">
      <ConnectStore onConnected={nothing} onCancel={nothing} />
    </Specimen>
    <Specimen title="Coding agents">
      <AgentRow agent={{ ...CREATED.agent, connected: true, lastSeenAt: at(-1) }} now={NOW} />
      <AgentRow agent={{ ...CREATED.agent, revokedAt: at(-1) }} now={NOW} />
      <TaskRow task={TASK} now={NOW} />
    </Specimen>
    <Specimen title="Ideas">
      <Launcher store={null} onPick={nothing} />
    </Specimen>
  </>
);
