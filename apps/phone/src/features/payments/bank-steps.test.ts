/*
 * Tests the sharing, expiry and cancelling of bank steps with Stripe mocked and a network whose
 * clock is moved by hand. Before each test the step map is emptied, Stripe visits are set never to
 * settle and the config names Stripe, so a test changes only what it is about.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { beforeEach, expect, test, vi } from 'vitest';
import { stripeHandleNextAction } from '#/platform/stripe';
import { setState } from '#/state/account/account-store';
import { liveOn } from '#/state/testing/phone';
import { bankSteps, confirmWithBank, endBankSteps } from './bank-steps';

vi.mock('#/platform/stripe', () => ({ stripeHandleNextAction: vi.fn() }));
const visits = vi.mocked(stripeHandleNextAction);

const payment = madePayment({ status: 'requires_action', nextAction: { clientSecret: 'secret' } });
const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

beforeEach(() => {
  // The step store belongs to the module and outlives a test, so a step left pending would be
  // joined by the next one.
  endBankSteps();
  // A promise that never settles plays a bank that never leads back, which leaves the step's timer
  // as the only thing that can drop it.
  visits.mockReset().mockReturnValue(new Promise(() => {}));
  setState({ paymentsConfig: { processor: 'stripe', publishableKey: 'pk_test_1' } });
});

test('cards of one payment share its step, until it seems lost', async () => {
  void confirmWithBank(payment);
  void confirmWithBank(payment);
  expect(visits).toHaveBeenCalledOnce();
  // Exactly the delay after which a step without an answer function leaves the map, while its
  // promise stays pending.
  await network.clock.advance(30_000);
  expect(bankSteps.getState().size).toBe(0);

  // The next one leads back, and the lost one takes nothing away from it.
  let leadBack = () => {};
  visits.mockReturnValueOnce(new Promise<void>((resolve) => void (leadBack = resolve)));
  const confirmed = confirmWithBank(payment);
  expect(bankSteps.getState().has(payment.id)).toBe(true);
  leadBack();
  await confirmed;
  await network.clock.advance(0);
  expect(bankSteps.getState().size).toBe(0);
});

test('a payment that the bank has no questions about fails at once', async () => {
  // Without a next action there is neither a web page nor a client secret to use, so the visit
  // falls through to its throw.
  await expect(confirmWithBank({ ...payment, nextAction: null })).rejects.toThrow('Nothing to confirm.');
});

test('a simulated bank is answered by whoever shows the payment', async () => {
  setState({ paymentsConfig: { processor: 'fake', publishableKey: '' } });
  const answered = confirmWithBank(payment);
  // Twenty times the delay that drops a Stripe step; a simulated one starts no timer and is still
  // there to be answered.
  await network.clock.advance(600_000);
  bankSteps.getState().get(payment.id)?.answer?.('fail');
  expect(await answered).toEqual({ fake3ds: 'fail' });
  const leftAlone = confirmWithBank(payment);
  // Emptying the map alone would leave the caller waiting, so each simulated step is first
  // answered with null, which rejects its promise.
  endBankSteps();
  await expect(leftAlone).rejects.toThrow('Bank confirmation cancelled.');
});
