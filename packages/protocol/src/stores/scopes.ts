// What a connected store lets the assistant do.

export const SHOPIFY_API_VERSION = '2026-04';

/**
 * What shopifyMissingScopes asks for unless told otherwise. A read scope needn't stand beside its
 * write scope, as shopifyScopeGranted takes the write scope as covering it. The other direction
 * doesn't hold: a store with just read_products still lacks write_products.
 */
const CORE = [
  'read_legal_policies',
  'read_purchase_options',
  'write_content',
  'write_customers',
  'write_discounts',
  'write_draft_orders',
  'write_files',
  'write_fulfillments',
  'write_gift_cards',
  'write_inventory',
  'write_locales',
  'write_locations',
  'write_markets',
  'write_marketing_events',
  'write_metaobject_definitions',
  'write_metaobjects',
  'write_online_store_navigation',
  'write_online_store_pages',
  'write_order_edits',
  'write_orders',
  'write_price_rules',
  'write_products',
  'write_publications',
  'write_purchase_options',
  'write_reports',
  'write_returns',
  'write_script_tags',
  'write_shipping',
  'write_themes',
  'write_translations',
];

/**
 * Not part of the default check, so shopifyMissingScopes reports these only when the caller's own
 * list names them. One of them, write_merchant_managed_fulfillment_orders, also belongs to the
 * 'fulfillment' area and can turn up as missing there.
 */
const MORE = [
  'read_all_orders',
  'read_customer_events',
  'read_shopify_payments_accounts',
  'read_shopify_payments_disputes',
  'read_shopify_payments_payouts',
  'read_store_credit_accounts',
  'write_analytics_annotations',
  'write_app_proxy',
  'write_assigned_fulfillment_orders',
  'write_cart_transforms',
  'write_checkout_and_accounts_configurations',
  'write_checkout_branding_settings',
  'write_customer_merge',
  'write_delivery_customizations',
  'write_inventory_shipments',
  'write_inventory_shipments_received_items',
  'write_inventory_transfers',
  'write_merchant_managed_fulfillment_orders',
  'write_payment_customizations',
  'write_payment_terms',
  'write_pixels',
  'write_privacy_settings',
  'write_store_credit_account_transactions',
  'write_third_party_fulfillment_orders',
  'write_validations',
];

/**
 * The spread makes a new array, so sort, which works in place, leaves CORE in its own order. The
 * core list is CORE itself, not a copy, so a change to one would show in the other.
 */
export const SHOPIFY_SCOPES = { core: CORE, full: [...CORE, ...MORE].sort() };

/** What the platform protects, or grants only after a check of its own. */
export const SHOPIFY_SCOPE_NOTES: Readonly<Record<string, string>> = {
  read_all_orders: 'Orders older than 60 days. Shopify must approve the app for this scope.',
  write_orders:
    'Order and customer personal fields (name, email, address) need Protected customer data access (Partner Dashboard → API access requests).',
  write_customers: 'Customer personal fields need Protected customer data access.',
  read_shopify_payments_accounts:
    'Shopify Payments data is only available on stores that use Shopify Payments.',
  write_themes:
    'Writing theme files needs the Theme API exemption on a public app. A custom app token on your own store does not.',
  write_reports:
    'ShopifyQL (shopifyqlQuery) needs read_reports and, for customer-level columns, protected customer data access.',
};

/** Areas of a store. The first scope of each decides whether it is allowed. */
export const SHOPIFY_DOMAINS = [
  {
    id: 'catalog',
    label: 'Products & collections',
    scopes: ['write_products', 'write_publications', 'write_purchase_options'],
  },
  {
    id: 'orders',
    label: 'Orders & returns',
    scopes: ['write_orders', 'write_order_edits', 'write_returns', 'write_draft_orders'],
  },
  { id: 'customers', label: 'Customers', scopes: ['write_customers'] },
  {
    id: 'marketing',
    label: 'Marketing & discounts',
    scopes: [
      'write_discounts',
      'write_price_rules',
      'write_marketing_events',
      'write_content',
      'write_gift_cards',
    ],
  },
  { id: 'inventory', label: 'Inventory & locations', scopes: ['write_inventory', 'write_locations'] },
  {
    id: 'fulfillment',
    label: 'Fulfillment & shipping',
    scopes: ['write_fulfillments', 'write_merchant_managed_fulfillment_orders', 'write_shipping'],
  },
  { id: 'analytics', label: 'Analytics & reports', scopes: ['write_reports'] },
  {
    id: 'markets',
    label: 'Markets & translations',
    scopes: ['write_markets', 'write_locales', 'write_translations'],
  },
  {
    id: 'content',
    label: 'Pages, blog & navigation',
    scopes: ['write_content', 'write_online_store_pages', 'write_online_store_navigation', 'write_files'],
  },
  { id: 'online-store', label: 'Themes', scopes: ['write_themes'] },
  {
    id: 'metaobjects',
    label: 'Metafields & metaobjects',
    scopes: ['write_metaobjects', 'write_metaobject_definitions'],
  },
] as const;

/** Null while nobody knows what was granted. */
type Granted = readonly string[] | null;

/** Who may write may read. */
export const shopifyScopeGranted = (granted: readonly string[], scope: string) =>
  granted.includes(scope) ||
  (scope.startsWith('read_') && granted.includes(scope.replace('read_', 'write_')));

/**
 * Keeps the required scopes that aren't covered, in their order. With write_products granted, a
 * requirement of read_products and write_orders leaves write_orders. Null gives an empty list,
 * which then means unknown rather than complete; an empty grant gives back the whole required
 * list.
 */
export const shopifyMissingScopes = (
  granted: Granted,
  required: readonly string[] = SHOPIFY_SCOPES.core,
): string[] => (granted ? required.filter((scope) => !shopifyScopeGranted(granted, scope)) : []);

export interface DomainStatus {
  id: string;
  label: string;
  /**
   * Rests on the first scope of the area alone, so it can be true while missing isn't empty.
   */
  ok: boolean;
  /**
   * Lists every scope of the area when the grant is unknown, unlike shopifyMissingScopes, which
   * then reports none.
   */
  missing: string[];
}

export const shopifyDomainStatus = (granted: Granted): DomainStatus[] =>
  SHOPIFY_DOMAINS.map(({ id, label, scopes }) => {
    // An empty list takes the place of null here, because null would make shopifyMissingScopes
    // report nothing as missing.
    const missing = shopifyMissingScopes(granted ?? [], scopes);
    // With write_orders alone, 'orders' is ok and still lists write_order_edits, write_returns and
    // write_draft_orders as missing. The order within scopes therefore matters: putting another
    // one first changes what decides.
    return { id, label, ok: granted !== null && !missing.includes(scopes[0]), missing };
  });
