// A phone pays at the service. The client signs with its own library, the service checks with Node's.

import { approvePayment, type PaymentChoice } from '@ruvo/client/payments/approve-payment';
import { limitRaise } from '@ruvo/client/payments/payment-choices';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { type Control, controlOf } from './control-client';
import { SEEDED } from './seed';
import { startLocalService } from './start';
import { newKey, signingPhone } from './testing/signing-phone';

let service: Awaited<ReturnType<typeof startLocalService>>;
let control: Control;
let phone: Awaited<ReturnType<typeof newPhone>>;
let payment: Payment;

const newPhone = () => signingPhone(service.url, (client) => client.login(SEEDED.email, SEEDED.password));

/**
 * What a test may bend in an approval: the payment that the phone shows, the key that signs, and
 * the phone's clock.
 */
interface Odd {
  shown?: Payment;
  signing?: ReturnType<typeof newKey>;
  now?: () => number;
}

/** Approves what is shown, and says yes to the bank. */
const pay = (
  choice: Partial<PaymentChoice> = {},
  { shown = payment, signing = phone.signing, now }: Odd = {},
) =>
  approvePayment(
    {
      client: phone.client,
      userId: phone.entered.user.id,
      now,
      // Signs with whichever key the test passes, while the service checks against the one
      // registered for this phone.
      prove: async ({ approvalString }) => ({ kind: 'device', sig: signing.sign(approvalString) }),
      handleNextAction: async () => ({ fake3ds: 'complete' }),
    },
    shown,
    { route: 'merchant_account', paymentMethodId: null, ...choice },
  );

/**
 * Goes through setup and sync as the app does, and returns the part of a choice that pay needs for
 * a card. The kind decides how charging it will end.
 */
const addCard = async (kind: string) => {
  const { setupIntentId } = await phone.client.setupPaymentMethod('mobile');
  return {
    route: 'network_token',
    paymentMethodId: (await phone.client.syncPaymentMethod(setupIntentId, kind)).id,
  } as const;
};

beforeAll(async () => {
  service = await startLocalService({ port: 0, quiet: true });
  control = controlOf(service.url);
});
afterAll(() => service.close());
// Each test gets a fresh state, a newly signed-in phone and one proposed payment of 1250. Both
// routes are offered, so a test can pay with or without a card. The defaults of pay are read at
// each call, so they see these new values.
beforeEach(async () => {
  await control.reset();
  phone = await newPhone();
  payment = await control.proposePayment({
    merchant: { name: 'Tea House' },
    purpose: 'Tea',
    amountMinor: 1250,
    currency: 'CAD',
    routes: {
      merchantAccount: { account: 'robin' },
      networkToken: { networkBusinessProfile: 'profile_test_0123456789' },
    },
  });
});

it('pays what its user has signed, once', async () => {
  // Neither call waits for the other. allSettled keeps both outcomes, and sorting makes the check
  // independent of which one wins.
  const paid = await Promise.allSettled([pay(), pay()]);
  expect(paid.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected']);
  await expect(pay()).rejects.toMatchObject({ status: 409, code: 'conflict' });
  expect(await phone.client.payment(payment.id)).toMatchObject({
    status: 'authorized',
    route: 'merchant_account',
  });
  await control.speed(1000);
});

// The odd parts are functions because the payment exists only once beforeEach has run. A price of
// 1249 instead of 1250 changes the signed hash, so it fails like a foreign key with 409. A clock
// that is 122 seconds off, either way, gives 403.
it.each([
  ['of another price', 409, () => ({ shown: { ...payment, amountMinor: 1249 } })],
  ['by another key', 409, () => ({ signing: newKey() })],
  ['two minutes ago', 403, () => ({ now: () => Date.now() - 122_000 })],
  ['two minutes ahead', 403, () => ({ now: () => Date.now() + 122_000 })],
])('refuses what was signed %s', async (_, status, odd) => {
  await expect(pay({}, odd())).rejects.toMatchObject({ status });
  // A refused approval must leave the payment exactly as it was, still open to a proper one.
  expect(await phone.client.payment(payment.id)).toEqual(payment);
});

// The visa_3ds card first stops at requires_action; the handler in pay then reports the bank's
// step as complete, which leads to the same end as a plain visa.
it.each([
  ['visa', 'authorized'],
  ['visa_3ds', 'authorized'],
  ['declined', 'failed'],
])('the card %s leads to %s', async (kind, status) => {
  expect(await pay(await addCard(kind))).toMatchObject({ status, method: { brand: 'visa' } });
});

it('completes a purchase, unless its user cancels before', async () => {
  await control.speed(100);
  await pay();
  // The purchase completes by itself some time after the approval, so this asks again until it has
  // succeeded. Only then is canceling too late.
  await vi.waitFor(async () =>
    expect(await phone.client.payment(payment.id)).toMatchObject({
      status: 'succeeded',
      amountCapturedMinor: 1250,
    }),
  );
  await expect(phone.client.cancelPayment(payment.id)).rejects.toMatchObject({ code: 'conflict' });
});

it('pays above the limits only with those that are signed along', async () => {
  await control.changePayment(payment.id, { amountMinor: 15_000 });
  // Fetched again, because the phone must sign the new amount, and limitRaise needs the overLimit
  // that comes with it.
  payment = await phone.client.payment(payment.id);
  await expect(pay()).rejects.toMatchObject({ code: 'over_cap', details: { kind: 'per_purchase' } });
  const raise = limitRaise(payment);
  expect(raise).toMatchObject({ perPurchaseMinor: 15_000 });
  expect((await pay({ raise })).status).toBe('authorized');
  // The signed raise outlasts the payment: 15,000 in minor units is stored as a limit of 150.
  expect(await phone.client.settings()).toMatchObject({ spendCapPerTxn: 150, spendCapMonthly: 500 });
});

// The payment stays at 15,000, which is 150 in the units of the settings. A purchase limit of 5000
// lets it through, then a monthly one of 149 stops it, though nobody touched the payment in
// between.
it('judges by the limits that hold now', async () => {
  await control.changePayment(payment.id, { amountMinor: 15_000 });
  const kind = async () => (await phone.client.payment(payment.id)).overLimit?.kind;
  expect(await kind()).toBe('per_purchase');
  await phone.client.updateSettings({ spendCapPerTxn: 5000 });
  expect(await kind()).toBeUndefined();
  await phone.client.updateSettings({ spendCapMonthly: 149 });
  expect(await kind()).toBe('monthly');
});

it('trusts a new key only from who has just signed in', async () => {
  const now = Date.now();
  // The service runs in this same process, so it sees the shifted clock too. Eleven minutes is
  // just past the ten that a sign-in counts as recent. The time is taken beforehand, since calling
  // Date.now inside its own replacement would never end.
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now + 11 * 60_000);
  const registered = phone.client.registerPaymentKey(newKey().publicKey);
  await expect(registered).rejects.toMatchObject({ status: 403, code: 'reauth_required' });
  clock.mockRestore();
});
