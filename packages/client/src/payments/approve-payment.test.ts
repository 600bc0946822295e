/*
 * Checks the approval of a payment from the user's choice to the bank's answer, with mocks for the
 * server, the proof and the bank. `contextAt` makes a fresh context whose server answers with a
 * paid purchase; single tests override one step of it. The order is what counts: a refused choice
 * never reaches the proof, and a failed proof never reaches the server.
 */
import { paymentHash } from '@ruvo/protocol/payments/payment-proof';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test, vi } from 'vitest';
import { approvePayment, type PaymentApprovalContext, type PaymentChoice } from './approve-payment';

const proposed = madePayment();
const BY_CARD: PaymentChoice = { route: 'network_token', paymentMethodId: 'card_1' };

/**
 * By default it is the moment the payment was created, so the proposal has not run out.
 */
function contextAt(now = Date.parse(proposed.createdAt)) {
  const paid = madePayment({ status: 'succeeded' });
  return {
    client: {
      approvePayment: vi.fn(async () => paid),
      syncPayment: vi.fn(async () => paid),
    },
    userId: 'ann',
    prove: vi.fn(async ({ approvalString }) => ({ kind: 'device', sig: `signed(${approvalString})` })),
    handleNextAction: vi.fn(async () => undefined),
    now: () => now,
  } satisfies PaymentApprovalContext;
}

test('what is signed is what is posted', async () => {
  // The 987 milliseconds are there to be dropped: 1,700,000,000,987 becomes 1,700,000,000 whole
  // seconds, both in the signed text and in the post.
  const context = contextAt(1_700_000_000_987);
  const raise = { perPurchaseMinor: 50_000, monthlyMinor: 60_000, currency: 'CAD' };
  await approvePayment(context, proposed, { ...BY_CARD, raise });
  const hash = paymentHash(proposed, 'ann', 'network_token', 'card_1');
  // The proof mock wraps the text it was given, so this shows that the raised limits and their
  // currency are signed too, not merely posted.
  const sig = `signed(pay:v3:${hash}:1700000000:limits:50000:60000:CAD)`;
  const approval = {
    route: 'network_token',
    paymentMethodId: 'card_1',
    ts: 1_700_000_000,
    proof: { kind: 'device', sig },
    raise,
  };
  expect(context.client.approvePayment).toHaveBeenCalledWith('pay_1', approval);
});

// A payment that expires at the moment it was created is already too late, and one that is with
// the bank cannot be approved again. A null card is refused here because the route is
// "network_token"; other routes do without one.
test.each([
  ['expired', madePayment({ expiresAt: proposed.createdAt }), BY_CARD],
  ['expired', madePayment({ status: 'requires_action' }), BY_CARD],
  ['no_route', proposed, { ...BY_CARD, route: null }],
  ['no_route', proposed, { ...BY_CARD, route: 'merchant_api' }],
  ['no_method', proposed, { ...BY_CARD, paymentMethodId: null }],
] as const)('nobody is asked for a finger in vain: %s', async (code, payment, choice) => {
  const context = contextAt();
  await expect(approvePayment(context, payment, choice)).rejects.toMatchObject({ code });
  expect(context.prove).not.toHaveBeenCalled();
});

test('nothing is posted without a proof', async () => {
  const context = contextAt();
  // Only an `Error` with a text keeps its own message. An empty text or a thrown string falls back
  // to the standard one.
  for (const [failure, message] of [
    [new Error('Cancelled — nothing was paid.'), 'Cancelled — nothing was paid.'],
    [new Error(''), 'Approval cancelled.'],
    ['no error', 'Approval cancelled.'],
  ]) {
    context.prove.mockRejectedValueOnce(failure);
    const approved = approvePayment(context, proposed, BY_CARD);
    await expect(approved).rejects.toMatchObject({ code: 'cancelled', message });
  }
  expect(context.client.approvePayment).not.toHaveBeenCalled();
});

test('a bank that asks is answered, and then the server asked', async () => {
  const context = { ...contextAt(), handleNextAction: async () => ({ fake3ds: 'complete' as const }) };
  const { approvePayment: post, syncPayment } = context.client;
  // An empty `nextAction` is enough to send the user to the bank, since only its presence is
  // checked.
  post.mockResolvedValueOnce(madePayment({ status: 'requires_action', nextAction: {} }));
  // The throw is swallowed: the approval is already posted, so a listener's failure must not stop
  // the bank step.
  const onAnswer = () => {
    throw new Error('A screen has gone.');
  };
  const { status } = await approvePayment(context, proposed, BY_CARD, onAnswer);
  expect(status).toBe('succeeded');
  expect(syncPayment).toHaveBeenCalledWith('pay_1', { fake3ds: 'complete' });

  // Without a `nextAction` there is nothing to take the user through, so the answer is returned as
  // it came.
  post.mockResolvedValueOnce(madePayment({ status: 'requires_action' }));
  expect((await approvePayment(context, proposed, BY_CARD)).status).toBe('requires_action');

  post.mockResolvedValueOnce(madePayment({ status: 'requires_action', nextAction: {} }));
  const givenUp = { ...context, handleNextAction: () => Promise.reject(new Error('Given up.')) };
  await expect(approvePayment(givenUp, proposed, BY_CARD)).rejects.toThrow('Given up.');
  // Still the one call from the first approval: when the bank step fails, its error is passed on
  // before the server is asked.
  expect(syncPayment).toHaveBeenCalledTimes(1);
});
