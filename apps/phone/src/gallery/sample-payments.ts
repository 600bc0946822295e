// Payments and cards for the gallery.

import { PAYMENT_TTL_MS, type Payment, type PaymentMethod } from '@ruvo/protocol/payments/payment';

/**
 * Exactly one card is the default; the other one sits in a wallet.
 */
export const CARDS: PaymentMethod[] = [
  { id: 'visa', brand: 'visa', last4: '4242', isDefault: true, expMonth: 3, expYear: 2029 },
  {
    id: 'phone',
    brand: 'mastercard',
    last4: '5454',
    wallet: 'google_pay',
    isDefault: false,
    expMonth: 11,
    expYear: 2028,
  },
];

/** The same moment on all pages that are open, and never less than five minutes away. */
const soon = () => Math.ceil(Date.now() / PAYMENT_TTL_MS) * PAYMENT_TTL_MS + 300_000;

/**
 * Amounts are in minor units and agree with each other: two tickets at 3600 and a fee of 450 make
 * 7650, which is also the cap. Nothing is calculated, so a sample that changes `amountMinor` must
 * change `items` and `cap` too, and for a paid one `amountCapturedMinor`. The expiry is worked out
 * at each call, between five minutes and five minutes plus one PAYMENT_TTL_MS ahead. Changes are
 * spread last and replace whole fields: a new `merchant` needs both its name and its domain.
 */
export const samplePayment = (id: string, changes: Partial<Payment> = {}): Payment => ({
  id,
  status: 'proposed',
  merchant: { name: 'Harbour Hall', domain: 'harbourhall.example.com' },
  purpose: 'Two tickets for the string quartet on Friday, row 5, seats 11 and 12',
  amountMinor: 7650,
  currency: 'CAD',
  items: [
    { name: 'Ticket, row 5', quantity: 2, unitAmountMinor: 3600 },
    { name: 'Booking fee', quantity: 1, unitAmountMinor: 450 },
  ],
  routes: [
    { kind: 'network_token', available: true, label: 'Ruvo saved card', params: {} },
    {
      kind: 'merchant_account',
      available: true,
      label: 'Your account',
      detail: 'robin@example.com',
      params: { account: 'robin@example.com' },
    },
  ],
  route: null,
  paymentMethodId: null,
  method: null,
  cap: { amountMinor: 7650, currency: 'CAD' },
  overLimit: null,
  expiresAt: new Date(soon()).toISOString(),
  createdAt: '2026-05-04T18:30:00Z',
  updatedAt: '2026-05-04T18:30:00Z',
  sessionId: null,
  amountCapturedMinor: 0,
  amountRefundedMinor: 0,
  refundable: false,
  receiptUrl: null,
  reference: null,
  verifiedBy: null,
  approvedVia: null,
  newMerchant: false,
  failureReason: null,
  nextAction: null,
  ...changes,
});

/** The same once the merchant has the money. */
export const paidPayment = (id: string, changes: Partial<Payment> = {}): Payment =>
  samplePayment(id, {
    status: 'succeeded',
    route: 'network_token',
    method: { brand: 'visa', last4: '4242' },
    amountCapturedMinor: 7650,
    refundable: true,
    receiptUrl: 'https://receipts.example/1',
    reference: 'HH-20418',
    verifiedBy: 'stripe',
    ...changes,
  });
