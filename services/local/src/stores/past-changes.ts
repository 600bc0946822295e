import type { ShopifyChange } from '@ruvo/protocol/stores/store-records';

/** The oldest first. */
export const PAST_CHANGES: (Partial<ShopifyChange> & { hoursAgo: number })[] = [
  {
    hoursAgo: 90,
    title: 'Refunded order #1042',
    risk: 'high',
    approval: 'approved',
    reason: 'The mug arrived broken.',
    entries: [{ operation: 'other', type: 'Refund', label: '$24.00', restorable: false }],
  },
  {
    hoursAgo: 50,
    title: 'New banner on the home page',
    client: { kind: 'codex', label: 'Studio' },
    entries: [
      {
        operation: 'update',
        type: 'Theme file',
        label: 'sections/banner.liquid',
        restorable: true,
        note: 'sections/banner.liquid was edited by Ana yesterday.',
      },
    ],
  },
  {
    hoursAgo: 26,
    title: 'Publish the spring catalogue',
    status: 'rejected',
    userErrors: [{ message: 'Two products have no price.' }],
  },
  {
    hoursAgo: 3,
    title: 'Put 20% off the beach towels',
    approval: 'approved',
    entries: [
      { operation: 'update', type: 'Product', label: 'Beach towel, blue', restorable: true },
      { operation: 'update', type: 'Product', label: 'Beach towel, striped', restorable: true },
    ],
  },
];
