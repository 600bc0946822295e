// What people are doing about their payments: what they have chosen, what is under way, and what went wrong. It belongs to
// the payment, not to a card: cards scroll away, and several may show the same payment.

import type { Payment, PaymentStatus } from '@ruvo/protocol/payments/payment';
import type { RouteKind } from '@ruvo/protocol/payments/payment-routes';
import { createStore } from 'zustand/vanilla';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { useSelected } from '#/state/useSelected';
import { bankSteps } from './bank-steps';
import { paymentErrorText } from './payment-error-text';

type Deed = 'pay' | 'continue' | 'decline' | 'cancel' | 'refund';

interface PaymentWork {
  doing: readonly Deed[];
  failure: { text: string; status: PaymentStatus } | null;
  route: RouteKind | null;
  /** The id of a saved card. */
  card: string | null;
}

const NONE: PaymentWork = { doing: [], failure: null, route: null, card: null };

const works = createStore<ReadonlyMap<string, PaymentWork>>(() => new Map());

export const workOn = ({ id }: Payment): PaymentWork => works.getState().get(id) ?? NONE;

export const usePaymentWork = (payment: Payment): PaymentWork => useSelected(works, () => workOn(payment));

/** Why the last thing that was tried came to nothing. A payment that has moved on since then leaves that behind. */
export function failureOf(payment: Payment): string | null {
  const { failure } = workOn(payment);
  return failure?.status === payment.status ? failure.text : null;
}

export const usePaymentFailure = (payment: Payment) => useSelected(works, () => failureOf(payment));

function change(id: string, update: (work: PaymentWork) => Partial<PaymentWork>) {
  const known = works.getState();
  const work = known.get(id) ?? NONE;
  works.setState(new Map(known).set(id, { ...work, ...update(work) }), true);
}

export const chooseRoute = (payment: Payment, route: RouteKind) =>
  change(payment.id, () => ({ route, failure: null }));

export const chooseCard = (payment: Payment, card: string) => change(payment.id, () => ({ card }));

export const forgetPaymentWork = () => works.setState(new Map(), true);

/** Does something about a payment. Resolves to whether it went well; why it didn't, the payment's cards tell. */
export async function tryTo(deed: Deed, payment: Payment, act: () => Promise<void>): Promise<boolean> {
  const account = accountSignal();
  const { id } = payment;
  const note = (update: (work: PaymentWork) => Partial<PaymentWork>) => account.aborted || change(id, update);
  const end = () => note(({ doing }) => ({ doing: doing.filter((other) => other !== deed) }));

  note(({ doing }) => ({ doing: [...doing, deed], failure: null }));
  // Once the user is at their bank, its step tells that: they may never come back from there.
  const unwatch = bankSteps.subscribe((steps) => steps.has(id) && end());
  try {
    await act();
    return true;
  } catch (error) {
    const { status } = getState().payments.find((known) => known.id === id) ?? payment;
    note(() => ({ failure: { text: paymentErrorText(error, payment), status } }));
    return false;
  } finally {
    unwatch();
    end();
  }
}
