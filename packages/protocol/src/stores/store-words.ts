// What the app and the service say of store operations.

import type { ShopifyApprovalMode } from './store-records';

/**
 * Typing `value` as ShopifyApprovalMode makes a misspelt mode fail to compile. A mode that is
 * missing from the list still compiles, so a new one has to be added here by hand. The text of
 * `full_auto` quotes another setting by its label, and the two have to stay the same word for
 * word.
 */
export const SHOPIFY_APPROVAL_MODES: readonly {
  value: ShopifyApprovalMode;
  label: string;
  description: string;
}[] = [
  {
    value: 'all_mutations',
    label: 'Ask for every change',
    description: 'Every write waits for your approval.',
  },
  {
    value: 'storefront',
    label: 'Ask for what shoppers see or money moves',
    description:
      'Prices, products, discounts, orders, customers, themes and payments ask first. Notes, tags and drafts do not.',
  },
  {
    value: 'full_auto',
    label: "Don't ask",
    description:
      'Changes run right away and are recorded in History so you can restore them. Recommended: keep "Always confirm money moves" on.',
  },
];

/**
 * Words and looks for one tool. `write` is either true or left out, and false doesn't compile, so
 * testing whether it is there is enough to tell a tool that changes something from one that only
 * reads.
 */
interface ToolWords {
  label: string;
  icon: string;
  write?: true;
}

/**
 * Keyed by the tool's exact name. The keys are plain strings, so a misspelt one compiles and just
 * isn't found: `get` then gives undefined, and the reader needs words of its own for that case. If
 * a name is listed twice, the later entry wins silently. `write` isn't limited to changes of store
 * data: handing over a coding task and cancelling it carry it too, while asking for its status
 * doesn't.
 */
export const SHOPIFY_TOOL_LABELS: ReadonlyMap<string, ToolWords> = new Map<string, ToolWords>([
  ['shop_context', { label: 'Checking the store connection', icon: 'store' }],
  ['shopify_store_overview', { label: 'Reading the store overview', icon: 'layout-dashboard' }],
  ['shopify_graphql_query', { label: 'Reading store data', icon: 'database' }],
  ['shopify_graphql_mutation', { label: 'Changing the store', icon: 'pencil', write: true }],
  ['shopify_bulk_query', { label: 'Exporting store data', icon: 'download' }],
  ['version_history', { label: 'Looking at store history', icon: 'history' }],
  ['version_show', { label: 'Opening a recorded change', icon: 'history' }],
  ['version_restore', { label: 'Restoring a change', icon: 'undo-2', write: true }],
  ['coding_agents_status', { label: 'Checking connected coding agents', icon: 'terminal' }],
  ['coding_task_delegate', { label: 'Handing a coding task to your agent', icon: 'terminal', write: true }],
  ['coding_task_status', { label: 'Checking the coding task', icon: 'terminal' }],
  ['coding_task_cancel', { label: 'Cancelling the coding task', icon: 'terminal', write: true }],
]);

/**
 * A group of ready-made requests under one heading. Leaving out `domain` means that the group
 * isn't tied to a single area, as with "overview", whose prompts span sales, orders and recent
 * changes.
 */
interface PromptCategory {
  id: string;
  label: string;
  /** The area of the store that it needs. */
  domain?: string;
  /**
   * Any string compiles here, so a misspelt icon name isn't noticed by the type check.
   */
  icon: string;
  /**
   * Whole sentences in the merchant's voice. The outer list is readonly but this array isn't, so
   * copy it before sorting or shortening it, or the shared constant changes for everybody who
   * imports it.
   */
  prompts: string[];
}

/**
 * `id` and `domain` are separate names and can differ: "products" needs "catalog" and "settings"
 * needs "content". Look up the area through `domain`, not through `id`. Nothing checks that ids
 * are unique, so a new group needs one that isn't taken yet.
 */
export const SHOPIFY_PROMPTS: readonly PromptCategory[] = [
  {
    id: 'overview',
    label: 'Today',
    icon: 'layout-dashboard',
    prompts: [
      'Give me a snapshot of my store: sales, orders to fulfill and anything that needs attention.',
      'What changed in my store this week?',
      'Run a weekly report I can send to my team.',
    ],
  },
  {
    id: 'products',
    label: 'Products',
    domain: 'catalog',
    icon: 'package',
    prompts: [
      'Find products with no description or no images and fix the descriptions.',
      'Show my 10 best sellers this month.',
      "Create a draft product from this idea and I'll review it.",
      'Run an SEO cleanup on my product titles and descriptions.',
    ],
  },
  {
    id: 'orders',
    label: 'Orders',
    domain: 'orders',
    icon: 'receipt',
    prompts: [
      'Which orders are unfulfilled and how old are they?',
      'Find orders with problems: failed payments, address issues, high risk.',
      'Walk me through refunding an order.',
    ],
  },
  {
    id: 'customers',
    label: 'Customers',
    domain: 'customers',
    icon: 'users',
    prompts: [
      'Who are my top 20 customers by lifetime spend?',
      "Find customers who haven't ordered in 90 days and draft a win-back offer.",
      'Create a segment of repeat buyers.',
    ],
  },
  {
    id: 'marketing',
    label: 'Marketing & sales',
    domain: 'marketing',
    icon: 'megaphone',
    prompts: [
      'Put a 20% weekend sale on my best sellers, with a way to undo it.',
      'Create a discount code for newsletter subscribers.',
      'Write the copy for a launch email and a homepage banner.',
    ],
  },
  {
    id: 'inventory',
    label: 'Inventory',
    domain: 'inventory',
    icon: 'boxes',
    prompts: [
      "What's low on stock and what should I reorder?",
      'Adjust stock for these SKUs after my count.',
      'Which products are out of stock but still published?',
    ],
  },
  {
    id: 'analytics',
    label: 'Analytics',
    domain: 'analytics',
    icon: 'chart-line',
    prompts: [
      'How are sales this month versus last month?',
      'Which products have the best margin?',
      'Where does my traffic and revenue come from?',
    ],
  },
  {
    id: 'settings',
    label: 'Settings & content',
    domain: 'content',
    icon: 'settings',
    prompts: [
      'Add a FAQ page and link it in the footer menu.',
      'Check my markets, currencies and shipping setup for gaps.',
      'Write a blog post draft about our newest product.',
    ],
  },
];

/**
 * Sentences for reading, not keys: they match no tool name and nothing can be looked up by them.
 * Where there is another way, the brackets name it, so a change to what the tools can do may mean
 * rewording the entry as well as removing it.
 */
export const SHOPIFY_UNSUPPORTED: readonly string[] = [
  'Sending Shopify Email campaigns (Ruvo can write the content and set up segments, you press send in Shopify Email)',
  'Editing checkout page HTML (only checkout branding settings and Shopify Functions/extensions)',
  'Processing payments or card details',
  'Running ads on Meta, Google or TikTok',
  'Bulk mutations through staged uploads (done as batched GraphQL instead)',
];
