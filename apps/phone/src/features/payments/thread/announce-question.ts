import { isAwaitingUser, type Payment } from '@ruvo/protocol/payments/payment';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { asShown } from '#/features/approvals/as-shown';
import { sayOfPayment } from '#/features/payments/local-words';
import { shownMoney } from '#/i18n/money';
import { ostrel } from '#/state/connection/ostrel';

/** Of what the payment is for. */
const SPOKEN_MAX = 300;

const told = new Set<string>();

/** Tells a screen reader once that a payment waits for its user, and what it is about. */
export function announceQuestion(payment: Payment) {
  const { id, status, merchant, amountMinor, currency, purpose } = asShown(payment);
  if (status !== 'proposed' || told.has(id) || !isAwaitingUser(payment, ostrel.serverTime.now())) return;
  told.add(id);
  const amount = shownMoney(amountMinor, currency);
  const deed = sayOfPayment('Pay {amount} to {merchant}', { amount, merchant: merchant.name });
  announce(speak('Ruvo needs your OK', verbatim(deed), purpose && verbatim(clipText(purpose, SPOKEN_MAX))));
}
