/*
 * Checks how payments are sorted into lists and what a payment offers to choose from. The list
 * tests share one set of payments placed around a fixed `NOW`, which is passed in so that no
 * result depends on the real time. The later tests need no list: they feed small objects to the
 * checks for events, cards, limits and the countdown.
 */
import type { Payment } from '@ruvo/protocol/payments/payment';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test } from 'vitest';
import { canApprove, limitRaise, pickDefaultMethod, secondsLeft } from './payment-choices';
import {
  historyFilter,
  isPayment,
  paymentsForSession,
  pendingElsewhere,
  splitHistory,
} from './payment-lists';

const NOW = Date.UTC(2030, 0, 1, 12);
const at = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();
const ids = (payments: readonly Payment[]) => payments.map(({ id }) => id).join(' ');

/**
 * The order is mixed on purpose, so that a list which comes out sorted was sorted by the code.
 */
const payments = [
  madePayment({ id: 'late', createdAt: at(-5), expiresAt: at(9), sessionId: 'b' }),
  madePayment({
    id: 'bank',
    createdAt: at(-9),
    expiresAt: at(1),
    sessionId: null,
    status: 'requires_action',
  }),
  madePayment({ id: 'ran-out', createdAt: at(-60), expiresAt: at(-45), sessionId: 'a' }),
  madePayment({ id: 'paid', createdAt: at(-20), sessionId: 'a', status: 'authorized' }),
  madePayment({ id: 'old', createdAt: at(-90), sessionId: 'a', status: 'failed' }),
];

test('payments are sorted by whether they wait', () => {
  const { waiting, past } = splitHistory(payments, NOW);
  // 'ran-out' counts as past because its time ended 45 minutes before `NOW`. The past runs from
  // newest to oldest: 20, 60 and 90 minutes ago.
  expect([ids(waiting), ids(past)]).toEqual(['bank late', 'paid ran-out old']);
  const filtered = (filter: 'all' | 'paid' | 'unpaid') =>
    ids(payments.filter((payment) => historyFilter(payment, filter, NOW)));
  // Payments that still wait are neither paid nor unpaid, so 'late' and 'bank' show up under 'all'
  // alone.
  expect([filtered('all'), filtered('paid'), filtered('unpaid')]).toEqual([
    ids(payments),
    'paid',
    'ran-out old',
  ]);
});

test('each chat shows its own', () => {
  expect(ids(paymentsForSession(payments, 'a'))).toBe('old ran-out paid');
  // A null chat owns nothing, not even 'bank', whose own session is null.
  expect(paymentsForSession(payments, null)).toEqual([]);
  // 'late' belongs to chat 'b' and is left out; 'bank' has no chat and so counts as elsewhere.
  expect(ids(pendingElsewhere(payments, 'b', NOW))).toBe('bank');
  expect(ids(pendingElsewhere(payments, null, NOW))).toBe('late bank');
});

test.each([
  [{}, true],
  [{ status: 'of the future' }, false],
  [{ amountMinor: '5' }, false],
  [{ updatedAt: null }, false],
])('an event with %j is a payment: %s', (changes, whole) => {
  expect(isPayment({ ...madePayment(), ...changes })).toBe(whole);
});

test('the choice begins with what the payment and the user prefer', () => {
  const cards = [
    { id: 'a', isDefault: false },
    { id: 'b', isDefault: true },
  ];
  // A card that is no longer saved, like 'gone', gives way to the default one.
  const picked = [{ paymentMethodId: 'a' }, { paymentMethodId: 'gone' }, null].map((payment) =>
    pickDefaultMethod(cards, payment),
  );
  expect(picked).toEqual(['a', 'b', 'b']);
  // With no default among the cards, the first is taken.
  expect(pickDefaultMethod(cards.slice(0, 1))).toBe('a');
  expect(pickDefaultMethod([])).toBeNull();
});

test('only a raise that is offered can be approved', () => {
  const over = {
    kind: 'monthly' as const,
    currency: 'CAD',
    perPurchaseMinor: 1,
    monthlyMinor: 1,
    monthUsedMinor: 0,
    raiseTo: { perPurchaseMinor: 2, monthlyMinor: 3 },
  };
  // The currency comes from the crossed limit, as `raiseTo` holds amounts only.
  expect(limitRaise({ overLimit: over })).toEqual({ perPurchaseMinor: 2, monthlyMinor: 3, currency: 'CAD' });
  // Null and undefined mean that no limit was crossed, so approval is open; a crossed limit
  // without a raise closes it.
  const overLimits = [over, { ...over, raiseTo: null }, null, undefined];
  expect(overLimits.map((overLimit) => canApprove({ overLimit }))).toEqual([true, false, true, true]);
});

test('time runs out, and no further', () => {
  // The end is 60 seconds after `NOW`: at half a minute 30 are left, and at two minutes the -60 is
  // held at 0.
  expect([0.5, 1, 2].map((minutes) => secondsLeft({ expiresAt: at(1) }, NOW + minutes * 60_000))).toEqual([
    30, 0, 0,
  ]);
});
