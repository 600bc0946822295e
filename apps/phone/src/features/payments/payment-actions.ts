// What people do to a payment. Each is a consent, and sent once: after silence the server is only asked how things stand. Only a
// no goes out until it has arrived. The server's answers go into the account's list, which every card shows. All of these fail
// with an error that `paymentErrorText` puts into words.

import {
  approvePayment,
  finishAction,
  type PaymentApprovalContext,
  type PaymentChoice,
} from '@ruvo/client/payments/approve-payment';
import { limitRaise } from '@ruvo/client/payments/payment-choices';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { paymentKey } from '#/features/approvals/payment-key';
import { joined } from '#/i18n/joined';
import { shownMoney } from '#/i18n/money';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { recordAnswer } from '#/state/account/approval-log';
import { withChoices } from '#/state/account/save-settings';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { applyPayment, reloadPayment } from '#/state/lifecycle/account-actions';
import { refreshMe, refreshPayments, refreshPaymentsConfig } from '#/state/lifecycle/account-loads';
import { isSame } from '#/state/records/same';
import { confirmWithBank } from './bank-steps';
import { overLimitOf } from './over-limit';
import { paymentErrorText } from './payment-error-text';
import { type Deed, isOpen, wasApproved } from './payment-work';

/** Resolves to the payment once it is what was wanted. */
async function change(
  deed: Deed,
  { id, amountMinor, currency, merchant }: Payment,
  send: (id: string) => Promise<Payment>,
  isDone: (now: Payment) => boolean,
): Promise<Payment> {
  const answer = await sure(
    () => send(id),
    async () => {
      const now = await reloadPayment(id);
      if (isDone(now)) return now;
      if (isOpen(deed, now)) return undefined;
      throw new Error('This payment was already handled.');
    },
    { again: deed === 'decline' },
  );
  applyPayment(answer);
  if (deed === 'pay' || deed === 'decline') {
    recordAnswer(id, joined(shownMoney(amountMinor, currency), merchant.name), deed === 'pay');
  } else {
    // The month has more left for all others.
    void refreshPayments();
  }
  return answer;
}

/** Pays, once the user has shown their finger or face to the `prompt`, and their bank what it wants. */
export async function pay(payment: Payment, choice: PaymentChoice, prompt: string): Promise<void> {
  const account = accountSignal();
  const userId = getState().user?.id;
  if (!userId) throw signedOut();
  const { raise } = choice;
  if (raise) await checkRaise(payment, raise);
  const sign = (text: string) =>
    paymentKey.sign(text, prompt).catch((error) => {
      // Making the key may have failed at the server.
      throw new Error(paymentErrorText(error, payment));
    });
  const approve = (approval: object) =>
    change('pay', payment, (id) => paymentKey.send(() => ostrel.approvePayment(id, approval)), wasApproved);
  const context: PaymentApprovalContext = {
    client: {
      approvePayment: (_, approval) => approve(approval).finally(() => raise && void refreshMe()),
      syncPayment,
    },
    userId,
    now: ostrel.serverTime.now,
    prove: async ({ approvalString }) => ({
      kind: 'device',
      sig: await within(account, sign(approvalString)),
    }),
    handleNextAction: (asked) => within(account, askBank(asked)),
  };
  await approvePayment(context, payment, choice);
}

/** An approval raises the limits that hold now and are in its way still, and as its card has shown. */
async function checkRaise({ id }: Payment, raise: NonNullable<PaymentChoice['raise']>) {
  const [settings, payment] = await Promise.all([ostrel.settings(), reloadPayment(id)]);
  setState({ settings: withChoices(settings) });
  const now = limitRaise({ overLimit: overLimitOf(payment, settings) });
  if (!isSame(raise, now)) throw new Error('This was changed elsewhere. Look at it again.');
}

/** Takes a payment that waits for the bank there once more. */
export async function continueAtBank({ id }: Payment): Promise<void> {
  const account = accountSignal();
  const payment = await reloadPayment(id);
  if (payment.status !== 'requires_action') return;
  const handleNextAction = () => within(account, askBank(payment));
  await finishAction({ client: { syncPayment }, handleNextAction }, payment);
}

/** Makes the server ask the bank, which does no harm twice. */
async function syncPayment(id: string, body?: object): Promise<Payment> {
  const look = async () => {
    const now = await reloadPayment(id);
    return now.status === 'requires_action' ? undefined : now;
  };
  const payment = await sure(() => ostrel.syncPayment(id, body), look, { again: true });
  applyPayment(payment);
  return payment;
}

export const declinePayment = (payment: Payment) =>
  change(
    'decline',
    payment,
    (id) => ostrel.declinePayment(id),
    ({ status }) => status === 'declined' || status === 'expired',
  );

export const cancelPayment = (payment: Payment) =>
  change(
    'cancel',
    payment,
    (id) => ostrel.cancelPayment(id),
    ({ status }) => status === 'canceled',
  );

export const refundPayment = (payment: Payment) =>
  change(
    'refund',
    payment,
    (id) => ostrel.refundPayment(id, { reason: 'Requested in the Ruvo AI app' }),
    ({ amountRefundedMinor }) => amountRefundedMinor > payment.amountRefundedMinor,
  );

async function askBank(payment: Payment) {
  // It may not have been loaded when the app started.
  if (!getState().paymentsConfig) await refreshPaymentsConfig();
  return confirmWithBank(payment);
}

/** What a person or their bank takes long to answer must not go on for whoever has signed in meanwhile. */
async function within<T>(account: AbortSignal, answer: Promise<T>): Promise<T> {
  const given = await answer;
  if (account.aborted) throw signedOut();
  return given;
}

const signedOut = () => new Error('Sign in again to approve payments.');
