/*
 * Checks what the assistant may send: a proposal before the purchase and a report after it. One
 * valid proposal serves as the base, and each refused case changes a single part of it, so the
 * first problem found must come from that part.
 */
import { expect, it } from 'vitest';
import { CompletePayment, ProposePayment } from './payment-proposal';

const proposal = {
  merchant: { name: ' Shop ', domain: 'Shop.Example.com' },
  purpose: 'Tea',
  amountMinor: 1250,
  currency: 'cad',
  routes: { merchantAccount: { account: 'ann' } },
};

it('fills in what a proposal leaves out', () => {
  // `more` is missing from the result: the proposal itself drops members it doesn't know, while
  // its routes refuse them.
  expect(ProposePayment.parse({ ...proposal, items: [{ name: 'Tea' }], more: 1 })).toEqual({
    merchant: { name: 'Shop', domain: 'shop.example.com' },
    purpose: 'Tea',
    amountMinor: 1250,
    currency: 'CAD',
    items: [{ name: 'Tea', quantity: 1, unitAmountMinor: null }],
    sessionId: null,
    toolCallId: null,
    routes: { merchantAccount: { account: 'ann', savedMethod: null } },
    auto: false,
  });
});

/**
 * `changes` go into the route's parameters, `passenger` into its only traveller.
 */
const flight = (changes: object, passenger = {}) => ({
  routes: {
    merchantApi: {
      provider: 'duffel',
      reference: 'off_0123456789',
      passengers: [{ givenName: 'Ann', familyName: 'Lee', bornOn: '1990-02-28', ...passenger }],
      ...changes,
    },
  },
});

// Where the wording is zod's own, /./ takes any message.
it.each([
  [{ currency: 'CA$' }, 'ISO-4217 code'],
  [{ merchant: { name: 'Shop', domain: 'https://shop.example.com' } }, 'a bare domain like shop.example.com'],
  [{ merchant: { name: 'Shop', domain: '-shop.example.com' } }, 'a bare domain like shop.example.com'],
  [{ routes: {} }, 'at least one route is required'],
  [
    { routes: { networkToken: { networkBusinessProfile: 'profile_short' } } },
    'a Stripe network business profile id',
  ],
  [flight({ reference: 'ord_0123456789' }), 'a Duffel offer id (off_…)'],
  [flight({}, { bornOn: '1990-13-01' }), 'a date YYYY-MM-DD'],
  [flight({ price: 1 }), /unrecognized/i],
  [{ amountMinor: 0 }, /./],
  [{ purpose: '  ' }, /./],
])('refuses %j', (changes, message) => {
  // The routes alone are no proposal, but merged into the base they pass. That shows that the
  // flight cases below fail by their change and not by the helper.
  expect(ProposePayment.safeParse(flight({})).success).toBe(false);
  expect(ProposePayment.safeParse({ ...proposal, ...flight({}) }).success).toBe(true);
  const { error } = ProposePayment.safeParse({ ...proposal, ...changes });
  expect(error?.issues[0]?.message).toMatch(message);
});

// Undefined marks a report that must pass. The one with a null `receiptUrl` has no reference
// either, so the amount alone is enough.
it.each([
  [{ reference: 'A-1017', receiptUrl: 'https://shop.example.com/r/1' }, undefined],
  [{ receiptUrl: null }, undefined],
  [{ reference: '4111 1111 1111 1111' }, "the merchant's order number, not a card number"],
  [{ reference: 'A\u00071' }, 'printable text'],
  [{ receiptUrl: 'javascript:alert(1)' }, 'an https URL'],
  [{ note: 'hi' }, /unrecognized/i],
])('checks the report %j', (report, message) => {
  const { error } = CompletePayment.safeParse({ amountMinor: 1250, ...report });
  if (message === undefined) expect(error).toBeUndefined();
  else expect(error?.issues[0]?.message).toMatch(message);
});
