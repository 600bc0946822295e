import '#/state/testing/mock-phone';
import type { User } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { beforeEach, expect, test, vi } from 'vitest';
import { paymentKey } from '#/features/approvals/payment-key';
import { getWork } from '#/features/work/work-store';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { approveMoney, decide } from './decide';

const INVOICE: WorkApproval = {
  id: 'a',
  tool: 'request_payment',
  status: 'pending',
  risk: { score: 3, money: 2 },
  createdAt: '',
  expiresAt: '',
  amountMinor: 48_050,
};

const { work } = ostrel;

beforeEach(() => {
  vi.restoreAllMocks();
  beginAccount();
  setState({ user: { id: 'ann' } as User });
});

const lost = new TypeError('Network request failed');
const refused = new OstrelApiError(409, 'already_decided', 'This was decided already.');

test.each([
  ['an answer that got lost is no failure', lost, 'approved', undefined],
  ['a request that got lost is one', lost, 'pending', /reach the server/],
  ['a refusal doesn’t hide behind what somebody else did', refused, 'approved', /decided already/],
  ['a colleague’s no stands beside it', refused, 'denied', /decided already/],
] as const)('%s', async (_, failure, status, message) => {
  vi.spyOn(work, 'decideApproval').mockRejectedValue(failure);
  vi.spyOn(work, 'approvals').mockResolvedValue([{ ...INVOICE, id: status, status }]);
  const decided = decide({ ...INVOICE, id: status }, true);
  if (message) await expect(decided).rejects.toThrow(message);
  else await decided;
  expect(getWork().decided[status]).toBe(status === 'pending' ? undefined : status);
});

test('a finger approves what it was shown, for who was signed in, unless they said no meanwhile', async () => {
  const sent = vi.spyOn(work, 'decideApproval').mockResolvedValue({});
  const consent = new AbortController();
  const sign = vi.spyOn(paymentKey, 'sign');

  sign.mockImplementationOnce(async () => {
    endAccount();
    beginAccount();
    return 'signature';
  });
  await expect(approveMoney(INVOICE, consent.signal)).rejects.toThrow();
  sign.mockImplementationOnce(async () => {
    consent.abort();
    return 'signature';
  });
  await expect(approveMoney(INVOICE, consent.signal)).rejects.toThrow();
  expect(sent).not.toHaveBeenCalled();

  sign.mockResolvedValueOnce('signature');
  await approveMoney(INVOICE, new AbortController().signal);
  const { proof } = sent.mock.lastCall![1] as { proof: { ts: number } };
  expect(proof).toMatchObject({ kind: 'device', sig: 'signature' });
  expect(sign).toHaveBeenLastCalledWith(
    `approval:v1:a:ann:approve:${proof.ts}`,
    'Confirm payment of $480.50',
  );
});
