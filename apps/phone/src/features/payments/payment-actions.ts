// What people do to a payment. The server's answers go into the account's list, which every card shows. All of these fail
// with an error that `paymentErrorText` puts into words.

import {
  approvePayment,
  finishAction,
  type PaymentApprovalContext,
  type PaymentChoice,
} from '@ruvo/client/payments/approve-payment';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { applyPayment } from '#/state/lifecycle/account-actions';
import { refreshMe } from '#/state/lifecycle/account-loads';
import { confirmWithBank } from './bank-steps';
import { paymentErrorText } from './payment-error-text';
import { paymentKey } from './payment-key';

/** Pays, once the user has shown their finger or face to the `prompt`, and their bank what it wants. */
export async function pay(payment: Payment, choice: PaymentChoice, prompt: string): Promise<void> {
  const userId = getState().user?.id;
  if (!userId) throw signedOut();
  await change(payment.id, (account) => {
    const sign = (text: string) =>
      paymentKey.sign(text, prompt).catch((error) => {
        // Making the key may have failed at the server.
        throw new Error(paymentErrorText(error, payment));
      });
    const context: PaymentApprovalContext = {
      client: ostrel,
      userId,
      now: clock.now,
      prove: async ({ approvalString }) => ({
        kind: 'device',
        sig: await within(account, sign(approvalString)),
      }),
      handleNextAction: (asked) => within(account, confirmWithBank(asked)),
    };
    return approvePayment(context, payment, choice, (answer) => {
      if (account.aborted) return;
      applyPayment(answer);
      if (choice.raise) void refreshMe();
    });
  });
}

/** Takes a payment that waits for the bank there once more. */
export const continueAtBank = ({ id }: Payment): Promise<void> =>
  change(id, async (account) => {
    const payment = await within(account, ostrel.payment(id));
    if (payment.status !== 'requires_action') return payment;
    applyPayment(payment);
    const handleNextAction = () => within(account, confirmWithBank(payment));
    return finishAction({ client: ostrel, handleNextAction }, payment);
  });

export const declinePayment = ({ id }: Payment): Promise<void> => change(id, () => ostrel.declinePayment(id));

export const cancelPayment = ({ id }: Payment): Promise<void> => change(id, () => ostrel.cancelPayment(id));

export const refundPayment = ({ id }: Payment): Promise<void> =>
  change(id, () => ostrel.refundPayment(id, { reason: 'Requested in the Ruvo AI app' }));

async function change(id: string, ask: (account: AbortSignal) => Promise<Payment>) {
  const account = accountSignal();
  const apply = (payment: Payment) => {
    if (!account.aborted) applyPayment(payment);
  };
  try {
    apply(await ask(account));
  } catch (error) {
    // Somebody else may have answered it, or only the answer to this got lost.
    if (!account.aborted) void ostrel.payment(id).then(apply, () => {});
    throw error;
  }
}

/** What a person or their bank takes long to answer must not go on for whoever has signed in meanwhile. */
async function within<T>(account: AbortSignal, answer: Promise<T>): Promise<T> {
  const given = await answer;
  if (account.aborted) throw signedOut();
  return given;
}

const signedOut = () => new Error('Sign in again to approve payments.');
