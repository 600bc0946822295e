/*
 * Picks the sentence to show by going from the most specific source to the least. Errors that are
 * no API refusal keep their written message or get the general one. A refusal is tried as an
 * exceeded limit first, then by its code, then by its status. Payment work also calls overLimitIn
 * by itself, to keep the limits instead of a sentence.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { Payment } from '@ruvo/protocol/payments/payment';
import type { OverLimit } from '@ruvo/protocol/payments/payment-limits';
import { isText } from '@ruvo/protocol/values/json-record';
import { REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { shownMoney } from '#/i18n/money';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { overLimitText } from './limit-words';

/** These say more than the server does. */
const OURS = new Map([
  ['reauth_required', REAUTH_TEXT],
  ['update_required', 'Update the Ruvo AI app to approve payments.'],
  ['not_found', 'This payment no longer exists.'],
]);

const NOT_AVAILABLE = "This way to pay isn't available right now. Choose another.";

/** For when the server only names the refusal. */
const UNSAID = new Map([
  ['over_cap', 'This is above your spending limit.'],
  ['over_mandate', 'The final price is higher than what you approved, so nothing was charged.'],
  ['refund_by_merchant', 'Ask Ruvo to request a refund from the merchant.'],
  ['route_unavailable', NOT_AVAILABLE],
  ['invalid_route', NOT_AVAILABLE],
  ['payment_failed', "The payment processor couldn't complete this. Nothing was charged; try again."],
  ['conflict', 'This payment was already handled.'],
]);

/** One sentence for whatever went wrong with a payment, a saved card or the key. */
export function paymentErrorText(error: unknown, payment?: Payment | null): string {
  // Nullish when the error has no message fit for people: a plain Error('payment is undefined')
  // has none, and its reader is told that something went wrong.
  const said = writtenMessage(error);
  if (!(error instanceof OstrelApiError)) return said ?? friendly(error);
  const { code, status } = error;
  const overLimit = overLimitIn(error);
  // The amount comes from the payment's cap. Should no text come of it, the codes below still
  // answer.
  if (overLimit) {
    const cap = payment?.cap;
    const text = overLimitText(overLimit, cap ? shownMoney(cap.amountMinor, cap.currency) : '');
    if (text) return text;
  }
  const ours = OURS.get(code);
  if (ours) return ours;
  const unsaid = UNSAID.get(code);
  if (unsaid) return said ?? unsaid;
  // Must stay below the codes, since a conflict or an exceeded limit is a 409 too.
  if (status === 409) return said ?? 'This payment changed. Pull to refresh.';
  if (status === 429) return 'Too many attempts. Wait a moment and try again.';
  return friendly(error);
}

/** The limits that a refusal names. */
export function overLimitIn(error: unknown): OverLimit | null {
  if (!(error instanceof OstrelApiError) || error.code !== 'over_cap') return null;
  const { details } = error;
  // Missing details fail these checks, so the caller falls back to a sentence without numbers.
  // Number.isFinite converts nothing: '100' as a string is refused.
  const isNamed = ['kind', 'currency'].every((key) => isText(details?.[key]));
  const isCounted = ['perPurchaseMinor', 'monthlyMinor', 'monthUsedMinor'].every((key) =>
    Number.isFinite(details?.[key]),
  );
  return isNamed && isCounted ? (details as unknown as OverLimit) : null;
}
