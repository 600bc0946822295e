/*
 * Checks `decide` and `prove` with the signing and the server's calls mocked. The table covers how
 * a failed send is settled by what the server says of the request afterwards, and the second test
 * covers when a signature may count as consent. Each test begins with an empty store and a new
 * account, whose user id becomes part of what is signed.
 */
import '#/state/testing/mock-phone';
import type { User } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { beforeEach, expect, test, vi } from 'vitest';
import { paymentKey } from '#/features/approvals/payment-key';
import { approvals } from '#/features/work/work-store';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { decide, prove } from './decide';

/**
 * Its 48_050 minor units are the US$480.50 that the payment prompt has to name.
 */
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
  approvals.reset();
  beginAccount();
  setState({ user: { id: 'ann' } as User });
});

const tell = () => {};
/**
 * A gateway's timeout leaves open whether the decision arrived, while the 409 below is a definite
 * answer.
 */
const lost = new OstrelApiError(504, 'http_504', 'Gateway Time-out');
const refused = new OstrelApiError(409, 'already_decided', 'This was decided already.');

test.each([
  ['an answer that got lost is no failure', lost, 'approved', undefined],
  ['it is one when a colleague said no', lost, 'denied', ''],
  ['a refusal doesn’t hide behind what somebody else did', refused, 'approved', 'decided already'],
] as const)('%s', async (_, failure, status, message) => {
  approvals.hear(INVOICE);
  const sent = vi.spyOn(work, 'decideApproval').mockRejectedValue(failure);
  // Only the list with `all` still holds the decided request; the plain one is empty. So that is
  // where the outcome has to be learned.
  vi.spyOn(work, 'approvals').mockImplementation(async (filter) =>
    filter?.all ? [{ ...INVOICE, status }] : [],
  );
  const decided = decide(approvals.find('a')!, true, tell);
  if (message === undefined) await decided;
  else await expect(decided).rejects.toThrow(message);
  expect(approvals.find('a')?.status).toBe(status);
  // A lost answer is looked up, not sent a second time.
  expect(sent).toHaveBeenCalledTimes(1);
});

test('a finger approves what it was shown, for who was signed in, unless they said no meanwhile', async () => {
  const consent = new AbortController();
  const sign = vi.spyOn(paymentKey, 'sign');
  const list = vi.spyOn(work, 'approvals').mockResolvedValue([INVOICE]);

  // The account ends and another begins while the signature is being made, so the finished
  // signature must not be used.
  sign.mockImplementationOnce(async () => {
    endAccount();
    beginAccount();
    return 'signature';
  });
  await expect(prove(INVOICE, consent.signal)).rejects.toThrow();
  // Here the no comes during the signing, and again a finished signature must not count.
  sign.mockImplementationOnce(async () => {
    consent.abort();
    return 'signature';
  });
  await expect(prove(INVOICE, consent.signal)).rejects.toThrow();

  sign.mockResolvedValueOnce('signature');
  const proof = await prove(INVOICE, new AbortController().signal);
  expect(proof).toMatchObject({ kind: 'device', sig: 'signature' });
  // The signed text binds the request `a`, the member `ann`, the answer and the time, so the
  // signature fits no other combination.
  expect(sign).toHaveBeenLastCalledWith(
    `approval:v1:a:ann:approve:${proof.ts}`,
    'Confirm payment of US$480.50',
  );

  // Nobody has told of the change.
  await approvals.reload();
  // `shown` still says 48_050 while the server now says 990_000. `decide` has to notice this by
  // itself and stop before anything is sent, even with a valid proof in hand.
  const shown = approvals.find('a')!;
  list.mockResolvedValue([{ ...INVOICE, amountMinor: 990_000 }]);
  const sent = vi.spyOn(work, 'decideApproval');
  await expect(decide(shown, true, tell, proof)).rejects.toThrow('has changed');
  expect(sent).not.toHaveBeenCalled();
});
