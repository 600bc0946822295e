import {
  limitRaise,
  pickDefaultMethod,
  pickDefaultRoute,
  visibleRoutes,
} from '@ruvo/client/payments/payment-choices';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useStore } from '#/state/account/account-store';
import { useOverLimit } from './over-limit';
import { isUnsure, usePaymentWork } from './payment-work';

/** How a payment would be paid now: as its user chose, as long as that is there, else as it suggests itself. */
export function usePaymentChoice(payment: Payment) {
  const chosen = usePaymentWork(payment);
  const cards = useStore((state) => state.paymentMethods);
  const routes = visibleRoutes(payment);
  const kind = routes.find((route) => route.kind === chosen.route)?.kind ?? pickDefaultRoute(payment);
  const saved = cards ?? [];
  const overLimit = useOverLimit(payment);
  const card =
    saved.find(({ id }) => id === chosen.card) ??
    saved.find(({ id }) => id === pickDefaultMethod(saved, payment)) ??
    null;
  return {
    routes,
    kind,
    /** Null while they aren't loaded. */
    cards,
    card,
    needsCard: kind === 'network_token',
    /** How it breaks the limits. */
    overLimit,
    /** The limits that its approval raises the user's to. */
    raise: limitRaise({ overLimit }),
    /** It may have been paid or declined already. */
    isUnsure: isUnsure(payment),
  };
}
