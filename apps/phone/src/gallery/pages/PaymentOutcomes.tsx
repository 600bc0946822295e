/*
 * Shows one payment card for each way a purchase can turn out, under the title that is its key in
 * the table. The payments are built once, when the module loads, and keep their identity from one
 * render to the next.
 */
import type { Payment } from '@ruvo/protocol/payments/payment';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import { Specimen } from '#/gallery/Specimen';
import { paidPayment, samplePayment } from '#/gallery/sample-payments';

/**
 * "as const" keeps the literal types, which would otherwise widen to string when this is spread
 * into the changes of a payment.
 */
const APPROVED = { route: 'network_token', method: { brand: 'visa', last4: '4242' } } as const;

/**
 * Amounts are in minor units: 3600 is 36.00 given back in part, against 76.50 for the full refund.
 */
const OUTCOMES: Record<string, Payment> = {
  'Wanted by the bank': samplePayment('bank', { ...APPROVED, status: 'requires_action' }),
  Approved: samplePayment('approved', { ...APPROVED, status: 'authorized' }),
  Paid: paidPayment('paid'),
  'Paid by itself': paidPayment('auto', { approvedVia: 'auto', verifiedBy: 'ostrel', receiptUrl: null }),
  'Refunded in part': paidPayment('part', { status: 'partially_refunded', amountRefundedMinor: 3600 }),
  Refunded: paidPayment('refunded', { status: 'refunded', amountRefundedMinor: 7650 }),
  Failed: samplePayment('failed', {
    ...APPROVED,
    status: 'failed',
    failureReason: 'Your card was declined.',
  }),
  Declined: samplePayment('declined', { status: 'declined' }),
  'Out of time': samplePayment('late', { newMerchant: true, expiresAt: '2026-05-04T18:45:00Z' }),
  Cancelled: samplePayment('cancelled', { ...APPROVED, status: 'canceled' }),
};

/** What becomes of purchases. */
export const PaymentOutcomes = () =>
  Object.entries(OUTCOMES).map(([title, payment]) => (
    <Specimen key={title} title={title} bare>
      <PaymentCard p={payment} />
    </Specimen>
  ));
