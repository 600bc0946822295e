// What people do to a payment. The server's answers go into the account's list, which every card shows. All of these fail
// with an error that `paymentErrorText` puts into words.

import { OstrelApiError } from '@ruvo/client/calls/errors';
import {
  approvePayment,
  finishAction,
  type PaymentApprovalContext,
  type PaymentChoice,
} from '@ruvo/client/payments/approve-payment';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { paymentKey } from '#/features/approvals/payment-key';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { answered } from '#/state/connection/answered';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { applyPayment } from '#/state/lifecycle/account-actions';
import { refreshMe, refreshPaymentsConfig } from '#/state/lifecycle/account-loads';
import { confirmWithBank } from './bank-steps';
import { paymentErrorText } from './payment-error-text';

const client: PaymentApprovalContext['client'] = {
  approvePayment: (id, approval) => answered(() => ostrel.approvePayment(id, approval)),
  syncPayment: (id, body) => answered(() => ostrel.syncPayment(id, body)),
};

/** Pays, once the user has shown their finger or face to the `prompt`, and their bank what it wants. */
export async function pay(payment: Payment, choice: PaymentChoice, prompt: string): Promise<void> {
  const userId = getState().user?.id;
  if (!userId) throw signedOut();
  await change(payment, (account, apply) => {
    const sign = (text: string) =>
      paymentKey.sign(text, prompt).catch((error) => {
        // Making the key may have failed at the server.
        throw new Error(paymentErrorText(error, payment));
      });
    const context: PaymentApprovalContext = {
      client,
      userId,
      now: clock.now,
      prove: async ({ approvalString }) => ({
        kind: 'device',
        sig: await within(account, sign(approvalString)),
      }),
      handleNextAction: (asked) => within(account, askBank(asked)),
    };
    return approvePayment(context, payment, choice, (answer) => {
      apply(answer);
      if (choice.raise) void refreshMe();
    });
  });
}

/** Takes a payment that waits for the bank there once more. */
export const continueAtBank = (shown: Payment): Promise<void> =>
  change(shown, async (account, apply) => {
    const payment = await within(
      account,
      answered(() => ostrel.payment(shown.id)),
    );
    if (payment.status !== 'requires_action') return payment;
    apply(payment);
    const handleNextAction = () => within(account, askBank(payment));
    return finishAction({ client, handleNextAction }, payment);
  });

export const declinePayment = (payment: Payment): Promise<void> =>
  change(payment, () => answered(() => ostrel.declinePayment(payment.id)));

export const cancelPayment = (payment: Payment): Promise<void> =>
  change(payment, () => answered(() => ostrel.cancelPayment(payment.id)));

export const refundPayment = (payment: Payment): Promise<void> =>
  change(payment, () =>
    answered(() => ostrel.refundPayment(payment.id, { reason: 'Requested in the Ruvo AI app' })),
  );

async function askBank(payment: Payment) {
  // It may not have been loaded when the app started.
  if (!getState().paymentsConfig) await refreshPaymentsConfig();
  return confirmWithBank(payment);
}

const REREAD_LIMIT_MS = 5000;

/** Takes in what the server has answered so far. */
type Apply = (payment: Payment) => void;

async function change(shown: Payment, ask: (account: AbortSignal, apply: Apply) => Promise<Payment>) {
  const account = accountSignal();
  let { status } = shown;
  const apply: Apply = (payment) => {
    status = payment.status;
    if (!account.aborted) applyPayment(payment);
  };
  try {
    apply(await ask(account, apply));
  } catch (error) {
    if (account.aborted) throw error;
    // Somebody else may have answered it.
    const reread = answered(() => ostrel.payment(shown.id), REREAD_LIMIT_MS).then(
      (payment) => account.aborted || applyPayment(payment),
      () => {},
    );
    // Who reads why the server refused sees beside it how the payment stands.
    if (error instanceof OstrelApiError || isNetworkError(error)) await reread;
    const isRefused = error instanceof OstrelApiError && error.status < 500;
    const now = getState().payments.find(({ id }) => id === shown.id);
    // An answer that got lost, or a finger that came too late, is no news of a payment that has moved on.
    if (isRefused || !now || now.status === status) throw error;
  }
}

/** What a person or their bank takes long to answer must not go on for whoever has signed in meanwhile. */
async function within<T>(account: AbortSignal, answer: Promise<T>): Promise<T> {
  const given = await answer;
  if (account.aborted) throw signedOut();
  return given;
}

const signedOut = () => new Error('Sign in again to approve payments.');
