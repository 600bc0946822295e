// When payments run out of time: by the clock of the server, which has set it.

import { secondsLeft } from '@ruvo/client/payments/payment-choices';
import { countdownText } from '@ruvo/client/payments/payment-view';
import { isAwaitingUser, type Payment } from '@ruvo/protocol/payments/payment';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { inOwnDigits } from '#/i18n/digits';
import { ostrel } from '#/state/connection/ostrel';
import { localWords } from './local-words';

const { now } = ostrel.serverTime;

/** Whether the payment still waits for its user: its time may run out on screen. */
export const useAwaitsUser = (payment: Payment): boolean =>
  useEachSecond(isAwaitingUser(payment, now()), () => isAwaitingUser(payment, now()));

/** When a payment last ran out of time. Up to the next expiry, those that wait are the same as then. */
export function useLastExpiry(payments: readonly Payment[]): number {
  const waits = payments.some((payment) => isAwaitingUser(payment, now()));
  return useEachSecond(waits, () =>
    Math.max(0, ...payments.map(({ expiresAt }) => Date.parse(expiresAt)).filter((time) => time <= now())),
  );
}

/** Such as "Expires in 14:59". */
export const useTimeLeft = (payment: Payment): string =>
  localWords('waiting.expiresIn', {
    time: inOwnDigits(countdownText(useEachSecond(true, () => secondsLeft(payment, now())))),
  });
