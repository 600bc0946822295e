// A purchase that the assistant proposes and the user approves. Only the server changes it: everybody else asks for a
// change, and gets a new copy of the record.

import type { OverLimit } from './payment-limits';
import type { PaymentRoute, RouteKind, RouteParams } from './payment-routes';

export const PAYMENT_STATUSES = [
  'proposed',
  'processing',
  'requires_action',
  'authorized',
  'succeeded',
  'partially_refunded',
  'refunded',
  'declined',
  'expired',
  'failed',
  'canceled',
] as const;
export type PaymentStatus = (typeof PAYMENT_STATUSES)[number];

type Statuses = readonly PaymentStatus[];
export const AWAITING_USER_STATUSES: Statuses = ['proposed', 'requires_action'];
/** They count against the monthly limit. */
export const COMMITTED_STATUSES: Statuses = [
  'processing',
  'requires_action',
  'authorized',
  'succeeded',
  'partially_refunded',
];
export const TERMINAL_STATUSES: Statuses = [
  'declined',
  'expired',
  'failed',
  'canceled',
  'succeeded',
  'partially_refunded',
  'refunded',
];
export const USER_CANCELABLE_STATUSES: Statuses = ['authorized', 'processing'];

/** How long a proposal can be approved. */
export const PAYMENT_TTL_MS = 15 * 60_000;

/** Amounts that end in "Minor" are whole minor units. */
export interface Payment {
  id: string;
  status: PaymentStatus;
  merchant: { name: string; domain: string | null };
  /** In the assistant's words. */
  purpose: string;
  amountMinor: number;
  currency: string;
  items: PaymentItem[];
  /** In the user's order of preference. */
  routes?: PaymentRoute[];
  /** The one that was chosen at the approval. */
  route: RouteKind | null;
  /** The saved card that was chosen, for "network_token". */
  paymentMethodId: string | null;
  /** The card that was used. */
  method: Pick<PaymentMethod, 'brand' | 'last4' | 'wallet'> | null;
  /** What counts against the user's spending limits, in their currency. */
  cap?: PaymentCap;
  /** Null when the payment fits the limits, absent when the server didn't judge that. */
  overLimit?: OverLimit | null;
  expiresAt: string;
  createdAt: string;
  /** Tells which of two copies is the newer one. */
  updatedAt: string;
  /** The chat in which it was proposed. */
  sessionId: string | null;
  amountCapturedMinor: number;
  amountRefundedMinor: number;
  /** The app can refund it. */
  refundable: boolean;
  receiptUrl: string | null;
  /** The merchant's order number. */
  reference: string | null;
  /** Who confirmed the outcome: "ostrel" for the assistant itself. */
  verifiedBy: string | null;
  /** "auto" when nobody was asked. */
  approvedVia: string | null;
  newMerchant: boolean;
  failureReason: string | null;
  /** What the bank needs while it "requires_action". */
  nextAction: { clientSecret?: string; hashedValue?: string } | null;
}

export interface PaymentItem {
  name: string;
  quantity: number;
  unitAmountMinor: number | null;
}

export interface PaymentCap {
  amountMinor: number;
  currency: string;
  /** How many units of this currency one unit of the payment's is worth. */
  fxRate?: number | null;
}

/** A saved card. */
export interface PaymentMethod {
  id: string;
  /** One word, such as "visa". */
  brand: string;
  last4: string;
  /** "apple_pay", "google_pay" or "link"; a plain card has none. */
  wallet?: string | null;
  isDefault: boolean;
  expMonth: number;
  expYear: number;
}

export const isAwaitingUser = (
  { status, expiresAt }: Pick<Payment, 'status' | 'expiresAt'>,
  now = Date.now(),
): boolean => AWAITING_USER_STATUSES.includes(status) && Date.parse(expiresAt) > now;

/** What is known of the flight that a merchant's own service books. */
export const duffelDetails = ({ routes = [] }: Pick<Payment, 'routes'>): RouteParams | null =>
  routes.find(({ kind }) => kind === 'merchant_api')?.params ?? null;

/** Adds the payment, or replaces an older copy of it. A newer copy in the list stays. */
export function upsertPayment(payments: Payment[], payment: Payment): Payment[] {
  const listed = payments.find(({ id }) => id === payment.id);
  if (!listed) return [payment, ...payments];
  if (Date.parse(listed.updatedAt) > Date.parse(payment.updatedAt)) return payments;
  return payments.map((other) => (other === listed ? payment : other));
}
