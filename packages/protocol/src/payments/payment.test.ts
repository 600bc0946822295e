import { expect, it } from 'vitest';
import { madePayment } from '../testing/made-payment';
import { isAwaitingUser, upsertPayment } from './payment';
import { orderRoutes, preferredRoute } from './payment-routes';
import {
  duffelSliceText,
  methodLabel,
  paymentStatusText,
  routeOptionText,
  verificationText,
} from './payment-words';

it('keeps the newer copy of a payment, and its place', () => {
  const at = (updatedAt: string, purpose = '') => madePayment({ updatedAt, purpose });
  const other = madePayment({ id: 'pay_0' });
  const listed = [other, at('2030-01-01T00:02:00Z')];
  expect(upsertPayment(listed, at('2030-01-01T00:01:00Z'))).toBe(listed);
  for (const time of ['2030-01-01T00:02:00Z', 'some day']) {
    expect(upsertPayment(listed, at(time, 'new'))).toEqual([other, at(time, 'new')]);
  }
  expect(upsertPayment([other], listed[1]!)).toEqual([listed[1], other]);
});

it('waits for the user until the time has run out', () => {
  const end = Date.parse(madePayment().expiresAt);
  expect(isAwaitingUser(madePayment(), end - 1)).toBe(true);
  expect(isAwaitingUser(madePayment(), end)).toBe(false);
  expect(isAwaitingUser(madePayment({ status: 'authorized' }), 0)).toBe(false);
});

it('prefers the chosen route, then the first that works', () => {
  const { routes = [] } = madePayment();
  const ordered = orderRoutes(routes, ['merchant_api', 'merchant_account', 'network_token']);
  expect(ordered.map(({ kind }) => kind)).toEqual(['merchant_api', 'merchant_account', 'network_token']);
  expect(preferredRoute({ routes: ordered })?.kind).toBe('merchant_account');
  expect(preferredRoute({ routes, route: 'merchant_api' })?.kind).toBe('merchant_api');
  expect(preferredRoute({ routes: routes.slice(0, 1), route: 'merchant_api' })).toBeNull();
  expect(preferredRoute({})).toBeNull();
});

it.each([
  [{ brand: 'visa', last4: '4242', wallet: 'google_pay' }, 'Visa ••4242 (Google Pay)'],
  [{ brand: '', last4: '4242', wallet: 'constructor' }, 'Card ••4242'],
  [null, 'No payment method'],
])('names the card %j', (card, label) => {
  expect(methodLabel(card)).toBe(label);
});

it('describes the ways to pay', () => {
  const [card, api] = madePayment().routes ?? [];
  expect(routeOptionText(card!, { brand: 'visa', last4: '4242' })).toBe('Ruvo saved card · Visa ••4242');
  expect(routeOptionText(card!)).toBe('Ruvo saved card');
  expect(routeOptionText(api!, { brand: 'visa', last4: '4242' })).toBe('Duffel balance · $900.00 left');
});

it('describes a flight', () => {
  const first = {
    destination: 'YUL',
    carrier: 'AC',
    flightNumber: '871',
    departingAt: '2030-05-04T18:30:00+02:00',
  };
  const slice = {
    origin: 'YYZ',
    destination: 'LIS',
    segments: [first, { destination: 'LIS', carrier: 'TP' }],
  };
  expect(duffelSliceText(slice)).toBe('YYZ → LIS via YUL · AC 871, TP · 2030-05-04 18:30');
  const evening = { ...slice, segments: [{ destination: 'LIS', departingAt: 'in the evening' }] };
  expect(duffelSliceText(evening)).toBe('YYZ → LIS · in the evening');
});

it.each([
  [{ status: 'authorized' }, 'Approved — completing purchase'],
  [{ status: 'authorized', route: 'merchant_api' }, 'Approved — waiting for the merchant'],
  [{ status: 'succeeded', amountCapturedMinor: 1250 }, 'Paid $12.50'],
  [{ status: 'succeeded', amountCapturedMinor: 1250, route: 'merchant_api' }, 'Paid $12.50 at Café Zürich'],
  [{ status: 'partially_refunded', amountRefundedMinor: 250 }, 'Refunded $2.50'],
  [{ status: 'failed', failureReason: 'No money' }, 'Failed: No money'],
  [{ status: 'failed' }, 'Payment failed'],
  [{ status: 'of the future' }, undefined],
] as [object, string | undefined][])('says of %j: %s', (changes, text) => {
  expect(paymentStatusText(madePayment(changes))).toBe(text);
});

it('says who confirmed the outcome', () => {
  const said = ['ostrel', 'stripe', 'constructor', null].map((verifiedBy) =>
    verificationText({ verifiedBy }),
  );
  expect(said).toEqual(['Reported by Ruvo', 'Confirmed by Stripe', null, null]);
});
