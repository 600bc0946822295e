/*
 * Holds the signed texts to exact values, since two sides that differ in one character get
 * different hashes. It goes from the canonical JSON over the payment's hash to the approval text
 * and its challenge, each built on the one before. Expected hashes come from Node's own crypto,
 * not from the library that the code uses.
 */
import { createHash } from 'node:crypto';
import { expect, it } from 'vitest';
import { madePayment } from '../testing/made-payment';
import { canonicalJson } from '../values/canonical-json';
import { paymentApprovalString, paymentChallenge, paymentHash } from './payment-proof';

/**
 * Left undigested, so that each test picks hex or base64url.
 */
const sha256 = (text: string) => createHash('sha256').update(text);

it('writes equal values as one and the same text', () => {
  // Undefined is dropped as a member but becomes null in an array, where leaving it out would
  // shift the rest.
  const value = { b: 1, a: [true, null, undefined], c: undefined, Z: { 'é"\n\u0001/': 1e21, n: Number.NaN } };
  expect(canonicalJson(value)).toBe('{"Z":{"n":null,"é\\"\\n\\u0001/":1e+21},"a":[true,null,null],"b":1}');
  expect(canonicalJson(undefined)).toBe('null');
});

it('hashes what the user saw, and nothing else', () => {
  const approved =
    '{"amountMinor":41250,"currency":"CAD","expiresAt":"2030-01-01T00:15:00.000Z","id":"pay_1",' +
    '"items":[{"name":"Flight","quantity":1,"unitAmountMinor":41250}],' +
    '"merchant":{"domain":null,"name":"Café Zürich"},"paymentMethodId":"card_1","purpose":"A flight to Lisbon",' +
    '"route":{"Zone":"ca","kind":"network_token","networkBusinessProfile":"profile_0123456789"},"userId":"ann","v":3}';
  const hash = paymentHash(madePayment(), 'ann', 'network_token', 'card_1');
  expect(hash).toBe(sha256(approved).digest('hex'));
  // Neither of these members goes into the hash, so a record may change in them after approval.
  const later = madePayment({ updatedAt: '2030-01-01T00:01:00Z', newMerchant: true });
  expect(paymentHash(later, 'ann', 'network_token', 'card_1')).toBe(hash);
  // 01:15 at +01:00 is 00:15 UTC, and the time is hashed in UTC.
  const sameTime = madePayment({ expiresAt: '2030-01-01T01:15:00.000+01:00' });
  expect(paymentHash(sameTime, 'ann', 'network_token', 'card_1')).toBe(hash);
});

it('asks for a card only where one pays', () => {
  // Only the network_token route hashes the card; for others null is put in its place.
  const hashes = ['card_1', null].map((card) => paymentHash(madePayment(), 'ann', 'merchant_api', card));
  expect(hashes[0]).toBe(hashes[1]);
  expect(() => paymentHash(madePayment({ routes: [] }), 'ann', 'merchant_api')).toThrow(
    'Route merchant_api is not offered for this payment',
  );
});

it('signs the raise of the limits along', () => {
  const raise = { perPurchaseMinor: 15_000, monthlyMinor: 50_000, currency: 'cad' };
  expect(paymentApprovalString('ab', 1_700_000_000)).toBe('pay:v3:ab:1700000000');
  const approval = paymentApprovalString('ab', 1_700_000_000, raise);
  expect(approval).toBe('pay:v3:ab:1700000000:limits:15000:50000:CAD');
  expect(paymentChallenge('ab', 1_700_000_000, raise)).toBe(sha256(approval).digest('base64url'));
});
