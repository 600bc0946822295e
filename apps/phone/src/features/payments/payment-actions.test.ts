import '#/state/testing/mock-phone';
import type { User } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test, vi } from 'vitest';
import { paymentKey } from '#/features/approvals/payment-key';
import { beginAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { bankSteps } from './bank-steps';
import { declinePayment, pay } from './payment-actions';

const lost = new TypeError('Network request failed');
const broken = new OstrelApiError(504, 'http_504', 'Gateway Timeout');
const refused = new OstrelApiError(409, 'conflict', 'This payment was already handled.');

test.each([
  ['an answer that got lost is no failure', lost, 'declined', true],
  ['nor is one that broke off on its way', broken, 'declined', true],
  ['a request that got lost is one', lost, 'proposed', false],
  ['a refusal doesn’t hide behind what somebody else did', refused, 'authorized', false],
] as const)('%s', async (_, failure, status, succeeds) => {
  beginAccount();
  const shown = madePayment();
  setState({ payments: [shown] });
  vi.spyOn(ostrel, 'declinePayment').mockRejectedValue(failure);
  vi.spyOn(ostrel, 'payment').mockResolvedValue(madePayment({ status }));
  const declined = declinePayment(shown);
  if (succeeds) await declined;
  else await expect(declined).rejects.toBe(failure);
  await vi.waitFor(() => expect(getState().payments).toEqual([madePayment({ status })]));
});

const ann = { id: 'ann' } as User;
const choice = { route: 'merchant_account', paymentMethodId: null } as const;

test('an approval whose bank can’t be heard isn’t done', async () => {
  const atBank = madePayment({ status: 'requires_action', nextAction: {} });
  setState({
    user: ann,
    payments: [madePayment()],
    paymentsConfig: { processor: 'fake', publishableKey: '' },
  });
  vi.spyOn(paymentKey, 'sign').mockResolvedValue('signature');
  vi.spyOn(ostrel, 'approvePayment').mockResolvedValue(atBank);
  vi.spyOn(ostrel, 'syncPayment').mockRejectedValue(lost);
  vi.spyOn(ostrel, 'payment').mockResolvedValue(atBank);
  const paid = pay(madePayment(), choice, 'Pay');
  await vi.waitFor(() => expect(bankSteps.getState().size).toBe(1));
  bankSteps.getState().get(atBank.id)?.answer?.('complete');
  await expect(paid).rejects.toBe(lost);
});

test('who takes their finger away from what is paid for isn’t told that nothing was paid', async () => {
  setState({ user: ann, payments: [madePayment({ status: 'authorized' })] });
  vi.spyOn(paymentKey, 'sign').mockRejectedValue(new Error('Cancelled — nothing was paid.'));
  await pay(madePayment(), choice, 'Pay');
});
