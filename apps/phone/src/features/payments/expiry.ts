import { isAwaitingUser, type Payment } from '@ruvo/protocol/payments/payment';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { clock } from '#/platform/clock';

/** Whether the payment still waits for its user: its time may run out on screen. */
export const useAwaitsUser = (payment: Payment): boolean =>
  useEachSecond(isAwaitingUser(payment, clock.now()), (now) => isAwaitingUser(payment, now));

/** When a payment last ran out of time. Up to the next expiry, those that wait are the same as then. */
export function useLastExpiry(payments: readonly Payment[]): number {
  const waits = payments.some((payment) => isAwaitingUser(payment, clock.now()));
  return useEachSecond(waits, (now) =>
    Math.max(0, ...payments.map(({ expiresAt }) => Date.parse(expiresAt)).filter((time) => time <= now)),
  );
}
