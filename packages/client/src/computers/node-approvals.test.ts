import { expect, test, vi } from 'vitest';
import type { NodeApproval } from '../account/account-types';
import { approvalSecondsLeft, canAllowOnPhone, livePending, signNodeApproval } from './node-approvals';

/**
 * Ends in 999 ms on purpose: rounding down gives second 1900000000, rounding to the nearest would
 * give 1900000001.
 */
const NOW = 1_900_000_000_999;
const approval: NodeApproval = {
  id: 'a1',
  nodeId: 'mac',
  nodeName: 'Studio',
  summary: 'Open Notes',
  nonce: 'n'.repeat(16),
  expiresAt: NOW + 1,
};

test('an action is open to its last millisecond', () => {
  const later = { ...approval, expiresAt: NOW + 60_000 };
  expect(livePending([later, { ...approval, expiresAt: NOW }, approval], NOW)).toEqual([approval, later]);
  // Seconds are rounded up, so 60,001 ms show as 61 and the last millisecond as 1; past times stop
  // at 0.
  expect([NOW + 60_001, NOW + 1, NOW, 0].map((expiresAt) => approvalSecondsLeft({ expiresAt }, NOW))).toEqual(
    [61, 1, 0, 0],
  );
});

test('a signature covers the action, the computer, the second and the nonce', async () => {
  const proof = await signNodeApproval(approval, 'phone', async (text) => `signed ${text}`, NOW);
  const { nonce } = approval;
  const sig = `signed node-approval:v1:a1:mac:allow:1900000000:${nonce}`;
  expect(proof).toEqual({ ts: 1_900_000_000, nonce, signer: 'phone', sig });
});

test('nothing is signed for a computer that couldn’t check it', async () => {
  const sign = vi.fn();
  // One nonce is a character short of the 16 required, the other is missing.
  const old = [
    { ...approval, nonce: 'n'.repeat(15) },
    { ...approval, nonce: undefined as unknown as string },
  ];
  expect(old.map(canAllowOnPhone)).toEqual([false, false]);
  for (const one of old)
    await expect(signNodeApproval(one, 'phone', sign)).rejects.toThrow('needs an update');
  expect(sign).not.toHaveBeenCalled();
});
