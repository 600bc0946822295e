/*
 * Checks how long a failure or a deed under way stays with a payment. Each test starts tryTo and
 * reads the shared store through failureOf and workOn, often before the promise settles. Every
 * test begins with a new account and no remembered work.
 */
import '#/state/testing/mock-phone';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { beforeEach, expect, test } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { bankSteps, confirmWithBank, endBankSteps } from './bank-steps';
import { failureOf, forgetPaymentWork, tryTo, workOn } from './payment-work';

const payment = madePayment();

beforeEach(() => {
  beginAccount();
  forgetPaymentWork();
  setState({ payments: [payment], paymentsConfig: { processor: 'fake', publishableKey: '' } });
  // Vitest calls a returned function after the test, so the account ends there.
  return endAccount;
});

const fail = async () => {
  throw new Error('Cancelled — nothing was paid.');
};

test('a failure is told until the payment moves on, or something else is tried', async () => {
  expect(await tryTo('pay', payment, fail)).toBe(false);
  expect(failureOf(payment)).toBe('Cancelled — nothing was paid.');
  const paidElsewhere: Payment = { ...payment, status: 'authorized' };
  expect(failureOf(paidElsewhere)).toBeNull();

  // Not awaited yet: tryTo notes the deed and clears the old failure before it first waits.
  const next = tryTo('decline', payment, async () => {});
  expect(failureOf(payment)).toBeNull();
  expect(workOn(payment).doing).toEqual(['decline']);
  expect(await next).toBe(true);
  expect(workOn(payment).doing).toEqual([]);
});

test('who is at their bank may go there again, should it never lead back', async () => {
  const paying = tryTo('continue', payment, async () => void (await confirmWithBank(payment)));
  expect(bankSteps.getState().size).toBe(1);
  // The deed has ended though its promise is still pending, which is what frees the button.
  expect(workOn(payment).doing).toEqual([]);
  endBankSteps();
  expect(await paying).toBe(false);
  expect(failureOf(payment)).toBe('Bank confirmation cancelled.');
});

test('what fails after its account has ended is nobody’s business', async () => {
  const paying = tryTo('pay', payment, fail);
  // The account ends before the rejection arrives, so tryTo writes nothing down.
  endAccount();
  forgetPaymentWork();
  await paying;
  expect(failureOf(payment)).toBeNull();
});
