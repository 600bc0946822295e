import '#/state/testing/mock-phone';
import type { User } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { DEFAULT_SETTINGS } from '@ruvo/protocol/account/settings';
import type { Payment, PaymentStatus } from '@ruvo/protocol/payments/payment';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { beforeEach, expect, test, vi } from 'vitest';
import { paymentKey } from '#/features/approvals/payment-key';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { bankSteps } from './bank-steps';
import { overLimitOf } from './over-limit';
import { cancelPayment, declinePayment, pay } from './payment-actions';
import { failureOf, forgetPaymentWork, isUnsure, tryTo, workOn } from './payment-work';

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);
const { clock } = network;

const lost = new TypeError('Network request failed');
const broken = new OstrelApiError(504, 'http_504', 'Gateway Timeout');
const handled = new OstrelApiError(409, 'conflict', 'This payment was already handled.');
const cancelled = new Error('Cancelled — nothing was paid.');

const at = (status: PaymentStatus, changes: Partial<Payment> = {}) =>
  madePayment({ status, expiresAt: new Date(clock.now() + 900_000).toISOString(), ...changes });
const byAccount = { route: 'merchant_account', paymentMethodId: null } as const;

/** How the payment stands at the server; an error while nobody can ask. */
let server: Payment | Error;
const sign = vi.spyOn(paymentKey, 'sign');
const approve = vi.spyOn(ostrel, 'approvePayment');
vi.spyOn(ostrel, 'payment').mockImplementation(async () => {
  if (server instanceof Error) throw server;
  return server;
});

beforeEach(() => {
  beginAccount();
  forgetPaymentWork();
  sign.mockReset().mockResolvedValue('signature');
  approve.mockReset();
  setState({
    user: { id: 'ann' } as User,
    settings: DEFAULT_SETTINGS,
    paymentsConfig: { processor: 'fake', publishableKey: '' },
  });
  return endAccount;
});

/** What a payment's cards tell. */
const told = (payment: Payment) => (isUnsure(payment) ? 'unsure' : failureOf(payment));

const HANDLED = 'This payment was already handled.';

test.each<[string, PaymentStatus, Error, Payment | Error, string | null, (string | null)?]>([
  ['its answer got lost', 'proposed', lost, at('declined'), null],
  ['a gateway answered', 'proposed', broken, at('declined'), null],
  ['somebody else was quicker', 'proposed', handled, at('authorized'), HANDLED],
  ['it completed all the same', 'authorized', broken, at('succeeded'), HANDLED],
  ['it never arrived', 'authorized', lost, at('authorized'), 'unsure', "This didn't go through. Try again."],
  ['nobody can be asked', 'authorized', lost, lost, 'unsure', 'unsure'],
])(
  'a payment that was stopped says so only when it is: %s',
  async (_, from, failure, now, soon, later = soon) => {
    const [shown, stop] = [at(from), from === 'proposed' ? declinePayment : cancelPayment];
    const send = vi.fn().mockRejectedValue(failure);
    vi.spyOn(ostrel, 'declinePayment').mockImplementation(send);
    vi.spyOn(ostrel, 'cancelPayment').mockImplementation(send);
    setState({ payments: [shown] });
    server = now;
    void tryTo(from === 'proposed' ? 'decline' : 'cancel', shown, () => stop(shown));
    await clock.advance(10_000);
    const known = now instanceof Error ? shown : now;
    expect(told(known)).toBe(soon);
    expect(workOn(known).doing.length).toBe(soon === 'unsure' ? 1 : 0);
    await clock.advance(90_000);
    expect(told(known)).toBe(later);
    expect(send).toHaveBeenCalledOnce();
  },
);

test('a no goes out until it has arrived', async () => {
  const shown = at('proposed');
  server = shown;
  const send = vi.spyOn(ostrel, 'declinePayment').mockReset();
  send.mockRejectedValueOnce(broken).mockResolvedValueOnce(at('declined'));
  const declined = tryTo('decline', shown, () => declinePayment(shown));
  await clock.advance(1000);
  expect(await declined).toBe(true);
  expect(send).toHaveBeenCalledTimes(2);
});

test('a payment that may have been made says so until it is known', async () => {
  const shown = at('proposed');
  setState({ payments: [shown] });
  approve.mockRejectedValue(broken);
  server = broken;
  const paid = tryTo('pay', shown, () => pay(shown, byAccount, 'Pay'));
  await clock.advance(10_000);
  expect(told(shown)).toBe('unsure');
  server = at('authorized');
  await clock.advance(10_000);
  expect(await paid).toBe(true);
  expect(told(server)).toBeNull();
  expect(approve).toHaveBeenCalledOnce();
});

test('an approval whose bank can’t be heard isn’t done', async () => {
  const shown = at('proposed');
  server = at('requires_action', { nextAction: {} });
  setState({ payments: [shown] });
  approve.mockResolvedValue(server);
  vi.spyOn(ostrel, 'syncPayment').mockRejectedValue(lost);
  const paid = tryTo('pay', shown, () => pay(shown, byAccount, 'Pay'));
  await clock.advance(0);
  bankSteps.getState().get(shown.id)?.answer?.('complete');
  await clock.advance(10_000);
  expect(await paid).toBe(false);
  expect(failureOf(server)).toContain('Can’t reach the server');
});

test('who takes their finger away from what is paid for isn’t told that nothing was paid', async () => {
  const shown = at('proposed');
  server = at('authorized');
  sign.mockRejectedValue(cancelled);
  setState({ payments: [shown] });
  expect(await tryTo('pay', shown, () => pay(shown, byAccount, 'Pay'))).toBe(false);
  expect(failureOf(shown)).toBe(cancelled.message);
  setState({ payments: [server] });
  expect(await tryTo('pay', shown, () => pay(shown, byAccount, 'Pay'))).toBe(false);
  expect(failureOf(server)).toBeNull();
});

const LIMITS = { currency: 'CAD', perPurchaseMinor: 10_000, monthlyMinor: 50_000, monthUsedMinor: 0 };
const PER_PURCHASE = {
  ...LIMITS,
  kind: 'per_purchase' as const,
  raiseTo: { perPurchaseMinor: 41_250, monthlyMinor: 50_000 },
};

test('nothing is raised any more for what fits since another payment was cancelled', async () => {
  const [shown, other] = [at('proposed', { overLimit: PER_PURCHASE }), at('authorized', { id: 'other' })];
  setState({ payments: [shown, other] });
  vi.spyOn(ostrel, 'settings').mockResolvedValue(DEFAULT_SETTINGS);
  server = at('proposed', { overLimit: null });
  const raise = { ...PER_PURCHASE.raiseTo, currency: 'CAD' };
  expect(await tryTo('pay', shown, () => pay(shown, { ...byAccount, raise }, 'Pay'))).toBe(false);
  expect(sign).not.toHaveBeenCalled();
  expect(failureOf(shown)).toBe('This was changed elsewhere. Look at it again.');

  const all = vi.spyOn(ostrel, 'payments').mockResolvedValue([]);
  vi.spyOn(ostrel, 'cancelPayment').mockResolvedValue({ ...other, status: 'canceled' });
  await cancelPayment(other);
  expect(all).toHaveBeenCalledOnce();
});

test('an approval raises only the limits that hold now, and as its card has shown', async () => {
  const shown = at('proposed', { overLimit: PER_PURCHASE });
  server = shown;
  setState({ payments: [shown] });
  const raise = { ...PER_PURCHASE.raiseTo, currency: 'CAD' };
  expect(overLimitOf(shown, DEFAULT_SETTINGS)).toEqual(PER_PURCHASE);

  // Raised on another device, of which this one hears when it asks.
  const raised = { ...DEFAULT_SETTINGS, spendCapPerTxn: 5000 };
  vi.spyOn(ostrel, 'settings').mockResolvedValue(raised);
  expect(await tryTo('pay', shown, () => pay(shown, { ...byAccount, raise }, 'Pay'))).toBe(false);
  expect(sign).not.toHaveBeenCalled();
  expect(failureOf(shown)).toBe('This was changed elsewhere. Look at it again.');
  expect(overLimitOf(shown, raised)).toBeNull();

  // Another payment has used up the month.
  const details = { ...LIMITS, kind: 'monthly', monthUsedMinor: 20_000, raiseTo: null };
  approve.mockRejectedValue(new OstrelApiError(409, 'over_cap', 'Too much.', { details }));
  expect(await tryTo('pay', shown, () => pay(shown, byAccount, 'Pay'))).toBe(false);
  expect(overLimitOf(shown, raised)).toMatchObject({
    kind: 'monthly',
    raiseTo: { perPurchaseMinor: 500_000, monthlyMinor: 500_000 },
  });
  expect(failureOf(shown)).toBeNull();
  expect(overLimitOf({ ...shown, updatedAt: 'later', overLimit: null }, raised)).toBeNull();
});
