import { isAwaitingUser, type Payment } from '@ruvo/protocol/payments/payment';
import { useCallback, useSyncExternalStore } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';

/** What `read` says of the present moment. While `active`, its screen redraws in the second in which that changes. */
export function useEachSecond<T extends number | boolean>(active: boolean, read: (now: number) => T): T {
  const isSeen = useScreenFocused() && active;
  const subscribe = useCallback((look: () => void) => (isSeen ? onSeconds(look) : () => {}), [isSeen]);
  const look = () => read(clock.now());
  return useSyncExternalStore(subscribe, look, look);
}

/** With each second of the clock, so that all countdowns on screen change at once. */
function onSeconds(look: () => void) {
  const next = () =>
    clock.after(1000 - (clock.now() % 1000), () => {
      cancel = next();
      look();
    });
  let cancel = next();
  return () => cancel();
}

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
