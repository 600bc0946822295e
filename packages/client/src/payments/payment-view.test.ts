/*
 * Checks the texts and rules behind the payment screens: spending limits, refunds, the ways to pay
 * and small labels. Payments come from `madePayment` with a few fields changed, so many expected
 * figures rest on its defaults, above all an amount of 41,250 minor units, shown as $412.50. The
 * tests of monthly spending pass in a fixed time, which keeps their results independent of the day
 * they run.
 */
import type { PaymentItem } from '@ruvo/protocol/payments/payment';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test } from 'vitest';
import {
  canRefund,
  countdownText,
  dateLabel,
  itemLine,
  paidWithLine,
  refundsViaMerchant,
  routeExplanation,
  webPaymentUrl,
} from './payment-view';
import { moveRoute, routeOrderOf } from './route-order';
import { capNote, capWarning, monthCommittedMinor } from './spending';

/**
 * An hour before the UTC month ends. Zones east of UTC are already in February, so a month taken
 * from local time would lose the January payments there.
 */
const NOW = Date.UTC(2030, 0, 31, 23);
const inMonth = (id: string, changes: object = {}) =>
  madePayment({ id, status: 'succeeded', createdAt: '2030-01-01T00:00:00Z', ...changes });

// `whole` adds 41,250 and `half` what its refund left, 41,250 − 20,625. `before` misses the month
// by one second, while the others sit exactly on its first moment, which counts. `judged` is left
// out by its id, whatever its status.
test('a month counts what was spent in it', () => {
  const payments = [
    inMonth('whole'),
    inMonth('half', { status: 'partially_refunded', amountRefundedMinor: 20_625 }),
    inMonth('declined', { status: 'declined' }),
    inMonth('before', { createdAt: '2029-12-31T23:59:59Z' }),
    inMonth('judged', { status: 'requires_action' }),
  ];
  expect(monthCommittedMinor(payments, NOW, 'judged')).toBe(41_250 + 20_625);
});

// The cap of 41,250 is over 100 × 100 = 10,000, so the first row stops at the single purchase. In
// the second it fits 50,000, but 41,250 used + 41,250 = 82,500 exceeds 80,000. The third allows
// exactly 82,500, and reaching a limit is not exceeding it.
test.each([
  [100, 500, 'Above your per-purchase limit of $100.00. Raise it in Settings → Spending limits to approve.'],
  [500, 800, 'This would take you over your monthly limit of $800.00 ($412.50 used).'],
  [500, 825, null],
])('warns at limits of %i and %i', (spendCapPerTxn, spendCapMonthly, warning) => {
  const settings = { currency: 'CAD', spendCapPerTxn, spendCapMonthly };
  const payments = [inMonth('other'), madePayment()];
  expect(capWarning(madePayment(), settings, payments, NOW)).toBe(warning);
  // Amounts in different currencies are not compared, so a cap in CAD gives no warning against
  // limits in EUR.
  expect(capWarning(madePayment(), { ...settings, currency: 'EUR' }, payments, NOW)).toBeNull();
});

// Rates get at least four decimals, and small ones enough for three digits: 0.00003874 has its
// first digit in the fifth place, hence seven decimals and 0.0000387. Trailing zeros go only after
// the point, so 10000 stays whole.
test.each([
  [{ amountMinor: 100, currency: 'cad' }, null],
  [{ amountMinor: 100, currency: 'JPY' }, '100 of your JPY limit'],
  [{ amountMinor: 100, currency: 'EUR', fxRate: 0.73456 }, ' of your EUR limit (1 CAD = 0.7346 EUR)'],
  [{ amountMinor: 100, currency: 'EUR', fxRate: 1 }, ' of your EUR limit (1 CAD = 1 EUR)'],
  [{ amountMinor: 100, currency: 'EUR', fxRate: 0.00003874 }, ' (1 CAD = 0.0000387 EUR)'],
  [{ amountMinor: 100, currency: 'EUR', fxRate: 4.56e-7 }, ' (1 CAD = 0.000000456 EUR)'],
  [{ amountMinor: 100, currency: 'EUR', fxRate: 10000 }, ' (1 CAD = 10000 EUR)'],
])('notes what %j means for the limit', (cap, note) => {
  const said = capNote(madePayment({ cap }));
  if (note === null) expect(said).toBeNull();
  else expect(said?.endsWith(note)).toBe(true);
});

test('a payment says how it is paid', () => {
  const method = { brand: 'visa', last4: '4242' };
  const lines = [
    { status: 'succeeded', method },
    { status: 'processing', method, route: 'network_token' },
    { status: 'declined', method },
    { status: 'succeeded', method: null },
    { status: 'succeeded', route: 'merchant_account' },
    { status: 'succeeded', route: 'merchant_account', routes: [] },
  ] as const;
  expect(lines.map((changes) => paidWithLine(madePayment(changes as object)))).toEqual([
    'Paid with Visa ••4242',
    'Visa ••4242',
    null,
    null,
    'Your account · ann@example.com',
    null,
  ]);
  // The account named in the route's `params` wins over the merchant's name, which stands in once
  // `routes` is empty.
  expect(routeExplanation('network_token', madePayment())).toContain('limited to $412.50;');
  expect(routeExplanation('merchant_account', madePayment())).toContain('your Air Example account');
  expect(routeExplanation('merchant_account', madePayment({ routes: [] }))).toContain(
    'your Café Zürich account',
  );
});

test('what is refunded already can’t be refunded again', () => {
  const paid = { status: 'succeeded', refundable: true, amountCapturedMinor: 5 } as const;
  const refundable = [paid, { ...paid, amountRefundedMinor: 5 }, { ...paid, status: 'refunded' as const }];
  expect(refundable.map((changes) => canRefund(madePayment(changes)))).toEqual([true, false, false]);
  expect(refundsViaMerchant(madePayment({ ...paid, refundable: false }))).toBe(true);
});

test('small texts', () => {
  expect([59.9, 75, 600, -1].map(countdownText)).toEqual(['0:59', '1:15', '10:00', '0:00']);
  expect(itemLine({ name: 'Tea', quantity: 3, unitAmountMinor: 150 }, 'CAD')).toEqual({
    label: 'Tea × 3',
    amount: '$4.50',
  });
  // A null price and an absent one both end as a null amount, and an absent quantity counts as
  // one.
  const unpriced = [{ name: 'Tea', quantity: 1, unitAmountMinor: null }, { name: 'Tea' } as PaymentItem];
  for (const item of unpriced) expect(itemLine(item, 'CAD')).toEqual({ label: 'Tea', amount: null });
  expect(webPaymentUrl('https://ruvo.test/', 'a/b')).toBe('https://ruvo.test/app/payments#payment-a%2Fb');
  // The time has no offset and is read as local, so the label is the same in every zone. `\s` also
  // accepts the narrow no-break space that some ICU data puts before PM.
  expect(dateLabel('2030-05-04T18:30:00', 'en-US')).toMatch(/^May 4, 2030 · 6:30\sPM$/);
  expect(dateLabel('some day')).toBe('');
});

test('an order of routes is whole, or the default', () => {
  const order = ['merchant_api', 'merchant_account', 'network_token'] as const;
  expect(routeOrderOf(['merchant_api', 'bitcoin', 'merchant_account', 'network_token'])).toEqual(order);
  // Nothing stored, an incomplete list and a repeated kind each bring back the whole default, not
  // a repaired list.
  for (const broken of [null, ['merchant_api'], ['merchant_api', 'merchant_api', 'network_token']]) {
    expect(routeOrderOf(broken)).toEqual(['network_token', 'merchant_api', 'merchant_account']);
  }
  expect(moveRoute(order, 'merchant_account', -1)).toEqual([
    'merchant_account',
    'merchant_api',
    'network_token',
  ]);
  expect(moveRoute(order, 'merchant_api', -1)).toEqual(order);
});
