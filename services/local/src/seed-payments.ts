// What the seeded account has paid for.

import type { Payment } from '@ruvo/protocol/payments/payment';
import { ProposePayment } from '@ruvo/protocol/payments/payment-proposal';
import { saveCard } from './payment-cards';
import { Purchase } from './purchase';
import type { Account, World } from './world';

/**
 * Turns `daysAgo` into milliseconds: 3 days are 259_200_000 ms.
 */
const DAY_MS = 24 * 3_600_000;

/** By card, and taken by the merchant. */
const PAID: Partial<Payment> = {
  status: 'succeeded',
  route: 'network_token',
  method: { brand: 'visa', last4: '4242' },
  verifiedBy: 'stripe',
  refundable: true,
};

interface PastPayment {
  daysAgo: number;
  name: string;
  purpose: string;
  amountMinor: number;
  end: Partial<Payment>;
}

/**
 * Amounts are in minor units, so 3495 stands for 34.95 CAD. Where an entry spreads `PAID`, its own
 * fields come after it and win: the book's `refunded` replaces `succeeded`.
 */
const PAST: PastPayment[] = [
  {
    daysAgo: 41,
    name: 'Corner Books',
    purpose: 'A field guide to garden birds',
    amountMinor: 3495,
    end: { ...PAID, status: 'refunded', amountCapturedMinor: 3495, amountRefundedMinor: 3495 },
  },
  {
    daysAgo: 12,
    name: 'Night Rail',
    purpose: 'A seat in the night train to Hamburg',
    amountMinor: 8900,
    end: { status: 'declined' },
  },
  {
    daysAgo: 3,
    name: 'Green Grocer',
    purpose: 'Vegetables for the weekend',
    amountMinor: 4210,
    end: { ...PAID, amountCapturedMinor: 4210, receiptUrl: 'https://receipts.example/green-grocer' },
  },
];

export function seedPayments(world: World, account: Account) {
  saveCard(account, 'visa');
  // Only `purpose` and `amountMinor` are left in `proposed`. A new field of `PastPayment` would
  // also land in the proposal unless it is picked out here.
  for (const { daysAgo, name, end, ...proposed } of PAST) {
    const proposal = ProposePayment.parse({
      ...proposed,
      merchant: { name },
      currency: 'CAD',
      routes: { networkToken: { networkBusinessProfile: 'profile_test_0123456789' } },
    });
    // Counted back from the moment of seeding, so the payments keep their age whenever the service
    // starts.
    const createdAt = new Date(Date.now() - daysAgo * DAY_MS).toISOString();
    // `end` is spread last, so a past payment could also set its own `createdAt` or `newMerchant`.
    new Purchase(world, account, proposal).change({ createdAt, newMerchant: false, ...end });
  }
}
