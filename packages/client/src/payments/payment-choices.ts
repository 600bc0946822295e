// What can be chosen on a payment that waits for its user.

import type { Payment, PaymentMethod } from '@ruvo/protocol/payments/payment';
import type { SpendLimits } from '@ruvo/protocol/payments/payment-limits';
import {
  type PaymentRoute,
  preferredRoute,
  type RouteChoice,
  type RouteKind,
} from '@ruvo/protocol/payments/payment-routes';

export const visibleRoutes = ({ routes = [] }: Pick<RouteChoice, 'routes'>): PaymentRoute[] =>
  routes.filter(({ available }) => available);

export const pickDefaultRoute = (payment: RouteChoice): RouteKind | null =>
  preferredRoute(payment)?.kind ?? null;

/** The payment's own card while it is saved, else the user's default. */
export function pickDefaultMethod(
  cards: readonly Pick<PaymentMethod, 'id' | 'isDefault'>[],
  payment?: Pick<Payment, 'paymentMethodId'> | null,
): string | null {
  const own = cards.find(({ id }) => id === payment?.paymentMethodId);
  return (own ?? cards.find(({ isDefault }) => isDefault) ?? cards[0])?.id ?? null;
}

/** The limits that an approval of this payment raises the user's to. */
export function limitRaise({ overLimit }: Pick<Payment, 'overLimit'>): SpendLimits | null {
  if (!overLimit?.raiseTo) return null;
  const { perPurchaseMinor, monthlyMinor } = overLimit.raiseTo;
  return { perPurchaseMinor, monthlyMinor, currency: overLimit.currency };
}

/** False when no raise of the limits would allow it. */
export const canApprove = ({ overLimit }: Pick<Payment, 'overLimit'>): boolean =>
  !overLimit || Boolean(overLimit.raiseTo);

export const secondsLeft = ({ expiresAt }: Pick<Payment, 'expiresAt'>, now = Date.now()): number =>
  Math.max(0, Math.floor((Date.parse(expiresAt) - now) / 1000));
