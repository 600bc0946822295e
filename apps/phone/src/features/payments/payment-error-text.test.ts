/*
 * Holds paymentErrorText and the limit sentences to their exact wording. The table hands over one
 * error per row, together with the same kind of made payment, and so settles which source wins
 * when the server's message, the app's own text and the status disagree. The second test calls the
 * limit helpers directly, with one set of limits whose kind or raised amounts it varies.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test } from 'vitest';
import { PaymentKeyError, REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { overLimitText, raiseNoteText } from './limit-words';
import { paymentErrorText } from './payment-error-text';

/**
 * The message is blank unless a row gives one, which stands for a server that names only the code.
 */
const refusal = (status: number, code: string, message = '', details?: Record<string, unknown>) =>
  new OstrelApiError(status, code, message, { details });

/**
 * Amounts are in minor units, so 10_000 reads as CA$100.00.
 */
const over = {
  kind: 'per_purchase' as const,
  currency: 'CAD',
  perPurchaseMinor: 10_000,
  monthlyMinor: 50_000,
  monthUsedMinor: 20_000,
  raiseTo: null,
};

test.each([
  [new PaymentKeyError('cancelled', 'Cancelled — nothing was paid.'), 'Cancelled — nothing was paid.'],
  [new TypeError('Network request failed'), 'Can’t reach the server. Check your connection and try again.'],
  [new Error('payment is undefined'), 'Something went wrong.'],
  [null, 'Something went wrong.'],
  [refusal(403, 'reauth_required', 'Too old'), REAUTH_TEXT],
  [refusal(409, 'over_cap', '', over), 'CA$412.50 is above your per-purchase limit of CA$100.00.'],
  [refusal(409, 'over_cap', 'Too much'), 'Too much'],
  [refusal(409, 'over_cap'), 'This is above your spending limit.'],
  [refusal(409, 'conflict'), 'This payment was already handled.'],
  [refusal(404, 'not_found', 'No such payment'), 'This payment no longer exists.'],
  [refusal(409, 'http_409', 'Conflict'), 'This payment changed. Pull to refresh.'],
  [refusal(429, 'slow_down', 'Slow down'), 'Too many attempts. Wait a moment and try again.'],
  [refusal(500, 'http_500', 'Internal Server Error'), 'Something went wrong.'],
])('%s is told as “%s”', (error, text) => {
  // The CA$412.50 in the first over_cap row comes from the made payment's cap, not from the
  // refusal, so changing that fixture breaks the row.
  expect(paymentErrorText(error, madePayment())).toBe(text);
});

test('limits are told in the currency that they count in', () => {
  const texts = (['monthly', 'both', 'currency'] as const).map((kind) =>
    overLimitText({ ...over, kind }, ''),
  );
  expect(texts).toEqual([
    'This would take you over your monthly limit of CA$500.00 (CA$200.00 used).',
    'This is above your per-purchase limit of CA$100.00 and would take you over your monthly limit of CA$500.00.',
    'Your spending limits now use a different currency. Ask Ruvo to request this payment again.',
  ]);
  // The pairs raise both limits, only the monthly one, only the per-purchase one, and neither. The
  // last still gets a sentence, about the per-purchase limit.
  const notes = [
    [15_000, 60_000],
    [10_000, 60_000],
    [15_000, 50_000],
    [10_000, 50_000],
  ].map(([perPurchaseMinor = 0, monthlyMinor = 0]) =>
    raiseNoteText(over, { perPurchaseMinor, monthlyMinor, currency: 'CAD' }),
  );
  expect(notes).toEqual([
    'Your limits become CA$150.00 per purchase and CA$600.00 per month.',
    'Your monthly limit becomes CA$600.00',
    'Your per-purchase limit becomes CA$150.00',
    'Your per-purchase limit becomes CA$100.00',
  ]);
});
