// An approval signs exactly what its user saw. Both sides work out the same text from their own copy of the payment, so
// any change between what was shown and what is paid makes the signature worthless.

import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { base64url } from '../values/base64url';
import { canonicalJson } from '../values/canonical-json';
import type { Payment } from './payment';
import type { SpendLimits } from './payment-limits';
import type { RouteKind } from './payment-routes';

/** By how many seconds an approval's time may differ from the server's. */
export const PAYMENT_SIG_SKEW_S = 120;

/**
 * `payment` must be the record as it was received: whatever fills in, drops or converts a member of it breaks every
 * approval.
 */
export function paymentHash(
  payment: Payment,
  userId: string,
  kind: RouteKind,
  paymentMethodId?: string | null,
): string {
  const route = payment.routes?.find((offered) => offered.kind === kind);
  if (!route) throw new Error(`Route ${kind} is not offered for this payment`);
  const { id, purpose, amountMinor, currency, items, merchant, expiresAt } = payment;
  const approved = {
    v: 3,
    id,
    userId,
    purpose,
    amountMinor,
    currency: currency.toUpperCase(),
    merchant: { name: merchant.name, domain: merchant.domain ?? null },
    items: items.map(({ name, quantity, unitAmountMinor }) => ({
      name,
      quantity,
      unitAmountMinor: unitAmountMinor ?? null,
    })),
    expiresAt: new Date(expiresAt).toISOString(),
    route: { ...route.params, kind },
    paymentMethodId: kind === 'network_token' ? paymentMethodId : null,
  };
  return bytesToHex(sha256(utf8ToBytes(canonicalJson(approved))));
}

/** What the phone signs. `ts` is the time in whole Unix seconds. */
export function paymentApprovalString(hash: string, ts: number, limits?: SpendLimits | null): string {
  const approval = `pay:v3:${hash}:${ts}`;
  if (!limits) return approval;
  const { perPurchaseMinor, monthlyMinor, currency } = limits;
  return `${approval}:limits:${perPurchaseMinor}:${monthlyMinor}:${currency.toUpperCase()}`;
}

/** The same approval for proofs that answer a challenge, such as a passkey's. */
export const paymentChallenge = (hash: string, ts: number, limits?: SpendLimits | null): string =>
  base64url(sha256(utf8ToBytes(paymentApprovalString(hash, ts, limits))));
