import { overLimitsNow } from '@ruvo/client/payments/spending';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useStore } from '#/state/account/account-store';
import { refusedLimits, usePaymentWork } from './payment-work';

type Limits = Parameters<typeof overLimitsNow>[2];

/** How a payment breaks the limits that hold now. Undefined where the server doesn't judge that. */
export const overLimitOf = (payment: Payment, limits: Limits) =>
  overLimitsNow(payment, refusedLimits(payment) ?? payment.overLimit, limits);

export function useOverLimit(payment: Payment) {
  usePaymentWork(payment);
  return overLimitOf(
    payment,
    useStore((state) => state.settings),
  );
}
