// What people are doing about their payments: what they have chosen, what is under way, and what went wrong. It belongs to
// the payment, not to a card: cards scroll away, and several may show the same payment.

import { isRefused } from '@ruvo/client/calls/errors';
import {
  AWAITING_USER_STATUSES,
  type Payment,
  type PaymentStatus,
  USER_CANCELABLE_STATUSES,
} from '@ruvo/protocol/payments/payment';
import type { OverLimit } from '@ruvo/protocol/payments/payment-limits';
import type { RouteKind } from '@ruvo/protocol/payments/payment-routes';
import { createStore } from 'zustand/vanilla';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { untilKnown } from '#/state/connection/sure';
import { reloadPayment } from '#/state/lifecycle/account-actions';
import { useSelected } from '#/state/useSelected';
import { bankSteps } from './bank-steps';
import { overLimitIn, paymentErrorText } from './payment-error-text';

/** What can be done, and in which statuses that may still come to something. */
const OPEN_IN = {
  pay: AWAITING_USER_STATUSES,
  continue: AWAITING_USER_STATUSES,
  decline: AWAITING_USER_STATUSES,
  cancel: USER_CANCELABLE_STATUSES,
  refund: ['succeeded', 'partially_refunded'],
} satisfies Record<string, readonly PaymentStatus[]>;
export type Deed = keyof typeof OPEN_IN;

export const isOpen = (deed: Deed, { status }: Payment) =>
  (OPEN_IN[deed] as readonly string[]).includes(status);

/** Whatever came of that. */
export const wasApproved = ({ status }: Payment) => !['proposed', 'declined', 'expired'].includes(status);

interface PaymentWork {
  doing: readonly Deed[];
  /** Of these, nobody knows yet whether they have gone through. */
  unsure: readonly Deed[];
  failure: { text: string; status: PaymentStatus } | null;
  /** The limits that the server named when it refused this copy of the payment. */
  refused: { overLimit: OverLimit; updatedAt: string } | null;
  route: RouteKind | null;
  /** The id of a saved card. */
  card: string | null;
}

const NONE: PaymentWork = { doing: [], unsure: [], failure: null, refused: null, route: null, card: null };

const works = createStore<ReadonlyMap<string, PaymentWork>>(() => new Map());

export const workOn = ({ id }: Payment): PaymentWork => works.getState().get(id) ?? NONE;

/** The ids of those that are being paid. */
export const usePaying = () => useSelected(works, paying);

const paying = (all: ReadonlyMap<string, PaymentWork>) =>
  [...all].flatMap(([id, { doing }]) => (doing.includes('pay') || doing.includes('continue') ? id : []));

export const usePaymentWork = (payment: Payment): PaymentWork => useSelected(works, () => workOn(payment));

/** Why the last thing that was tried came to nothing. A payment that has moved on since then leaves that behind. */
export function failureOf(payment: Payment): string | null {
  const { failure } = workOn(payment);
  return failure?.status === payment.status ? failure.text : null;
}

export const usePaymentFailure = (payment: Payment) => useSelected(works, () => failureOf(payment));

/** News of the payment may be quicker than the answer. */
export const isUnsure = (payment: Payment) => workOn(payment).unsure.some((deed) => isOpen(deed, payment));

export const useUnsure = (payment: Payment) => useSelected(works, () => isUnsure(payment));

export function refusedLimits(payment: Payment): OverLimit | null {
  const { refused } = workOn(payment);
  return refused?.updatedAt === payment.updatedAt ? refused.overLimit : null;
}

function change(id: string, update: (work: PaymentWork) => Partial<PaymentWork>) {
  const known = works.getState();
  const work = known.get(id) ?? NONE;
  works.setState(new Map(known).set(id, { ...work, ...update(work) }), true);
}

export const chooseRoute = (payment: Payment, route: RouteKind) =>
  change(payment.id, () => ({ route, failure: null }));

export const chooseCard = (paymentId: string, card: string) => change(paymentId, () => ({ card }));

export const forgetPaymentWork = () => works.setState(new Map(), true);

/** As the account's list has it now. */
export const latest = (payment: Payment): Payment =>
  getState().payments.find(({ id }) => id === payment.id) ?? payment;

/** Does something about a payment. Resolves to whether it went well; why it didn't, the payment's cards tell. */
export async function tryTo(deed: Deed, payment: Payment, act: () => Promise<unknown>): Promise<boolean> {
  const account = accountSignal();
  const { id } = payment;
  const note = (update: (work: PaymentWork) => Partial<PaymentWork>) => account.aborted || change(id, update);
  const others = (deeds: readonly Deed[]) => deeds.filter((other) => other !== deed);
  const end = () => note(({ doing, unsure }) => ({ doing: others(doing), unsure: others(unsure) }));

  note(({ doing }) => ({ doing: [...doing, deed], failure: null }));
  // Once the user is at their bank, its step tells that: they may never come back from there.
  const unwatch = bankSteps.subscribe((steps) => steps.has(id) && end());
  try {
    await untilKnown(act(), () => note(({ unsure }) => ({ unsure: [...unsure, deed] })));
    return true;
  } catch (error) {
    // Somebody else may have answered it. Who reads why the server refused sees beside it how the payment stands.
    const reload = account.aborted || reloadPayment(id).catch(() => {});
    if (isRefused(error)) await reload;
    note(() => whatCameOf(error, deed, latest(payment)));
    return false;
  } finally {
    unwatch();
    end();
  }
}

function whatCameOf(error: unknown, deed: Deed, now: Payment): Partial<PaymentWork> {
  const { status, updatedAt } = now;
  // A finger or a bank that says no is no news of a payment that waits for neither any more.
  const wasWanted = deed === 'pay' || deed === 'continue';
  if (wasWanted && !isRefused(error) && !isOpen(deed, now)) return {};
  const overLimit = overLimitIn(error);
  // The card shows them, and what can be done.
  if (overLimit && status === 'proposed') return { refused: { overLimit, updatedAt } };
  return { failure: { text: paymentErrorText(error, now), status } };
}
