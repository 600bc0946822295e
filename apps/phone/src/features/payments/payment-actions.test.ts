import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { declinePayment } from './payment-actions';

const lost = new TypeError('Network request failed');
const refused = new OstrelApiError(409, 'conflict', 'This payment was already handled.');

test.each([
  ['an answer that got lost is no failure', lost, 'declined', true],
  ['a request that got lost is one', lost, 'proposed', false],
  ['nor does a refusal hide behind what somebody else did', refused, 'authorized', false],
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
