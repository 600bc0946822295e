import { paymentKey } from '#/features/approvals/payment-key';
import { PaymentKeyError } from '#/features/approvals/payment-key-error';
import { forgetStripeCustomer } from '#/platform/stripe';
import { ownersKey } from '#/state/lifecycle/node-approvals';
import { onSignOut } from '#/state/registries';
import { endBankSteps } from './bank-steps';
import { forgetPaymentWork } from './payment-work';

export function enrolPayments() {
  onSignOut(function forgetPaymentKey() {
    return paymentKey.clear();
  });
  onSignOut(() => endBankSteps());
  onSignOut(() => forgetStripeCustomer());
  onSignOut(() => forgetPaymentWork());
  ownersKey.fill({ sign: signForComputer, send: (run) => paymentKey.send(run) });
}

/** The same key permits the actions of paired computers, where nobody pays. */
const signForComputer = (text: string, prompt: string) =>
  paymentKey.sign(text, prompt).catch((error) => {
    throw error instanceof PaymentKeyError && error.code === 'cancelled' ? new Error('Cancelled.') : error;
  });
