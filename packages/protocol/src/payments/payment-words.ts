// One line for each thing that there is to say of a payment. Client and server say the same.

import { capitalized } from '../values/capitalized';
import { fill } from '../values/fill';
import { formatMoney } from './money';
import type { Payment, PaymentMethod } from './payment';
import type { FlightSlice, PaymentRoute } from './payment-routes';

type Card = Pick<PaymentMethod, 'brand' | 'last4' | 'wallet'>;

const WALLETS = new Map([
  ['apple_pay', ' (Apple Pay)'],
  ['google_pay', ' (Google Pay)'],
  ['link', ' (Link)'],
]);

/** Such as "Visa ••4242 (Google Pay)". */
export function methodLabel(card: Card | null | undefined): string {
  if (!card) return 'No payment method';
  const brand = card.brand ? capitalized(card.brand) : 'Card';
  return `${brand} ••${card.last4}${WALLETS.get(card.wallet ?? '') ?? ''}`;
}

export function routeOptionText(
  { kind, label, detail }: Pick<PaymentRoute, 'kind' | 'label' | 'detail'>,
  card?: Card | null,
): string {
  const more = kind === 'network_token' ? card && methodLabel(card) : detail;
  return more ? `${label} · ${more}` : label;
}

/** Such as "YYZ → LIS via YUL · AC 871, TP 258 · 2026-05-04 18:30". */
export function duffelSliceText({ origin, destination, segments = [] }: FlightSlice, say = fill): string {
  const stops = segments.slice(0, -1).map((segment) => segment.destination);
  const flights = segments.map(({ carrier = '', flightNumber = '' }) => `${carrier} ${flightNumber}`.trim());
  return [
    `${origin} → ${destination}${stops.length > 0 ? ` ${say('via {places}', { places: stops.join(', ') })}` : ''}`,
    flights.filter(Boolean).join(', '),
    // The time at the airport, which is no time of the reader's zone.
    (segments[0]?.departingAt ?? '').replace(/^(\d{4}-\d\d-\d\d)T(\d\d:\d\d).*$/s, '$1 $2'),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** Undefined for a status that this version doesn't know. */
export function paymentStatusText(payment: Payment, say = fill, money = formatMoney): string | undefined {
  const { status, route, merchant, currency, failureReason } = payment;
  switch (status) {
    case 'proposed':
      return 'Waiting for your approval';
    case 'processing':
      return 'Processing…';
    case 'requires_action':
      return 'Confirm with your bank';
    case 'authorized':
      return route ? 'Approved — waiting for the merchant' : 'Approved — completing purchase';
    case 'succeeded': {
      const amount = money(payment.amountCapturedMinor, currency);
      if (!route || !merchant) return say('Paid {amount}', { amount });
      return say('Paid {amount} at {merchant}', { amount, merchant: merchant.name });
    }
    case 'partially_refunded':
      return say('Refunded {amount}', { amount: money(payment.amountRefundedMinor, currency) });
    case 'refunded':
      return 'Refunded';
    case 'declined':
      return 'Declined';
    case 'expired':
      return 'Expired';
    case 'canceled':
      return 'Canceled — not charged';
    case 'failed':
      return failureReason ? say('Failed: {reason}', { reason: failureReason }) : 'Payment failed';
  }
}

const VERIFIED = new Map([
  ['ostrel', 'Reported by Ruvo'],
  ['duffel', 'Verified with Duffel'],
  ['stripe', 'Confirmed by Stripe'],
]);

/** Who confirmed the outcome. */
export const verificationText = ({ verifiedBy }: Pick<Payment, 'verifiedBy'>): string | null =>
  VERIFIED.get(verifiedBy ?? '') ?? null;
