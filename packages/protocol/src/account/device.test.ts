/*
 * Checks the limits on a device's name and public key, then the exact spelling of the texts that
 * devices sign.
 */
import { expect, it } from 'vitest';
import { nodeApprovalProofString, refreshSigningString } from '../approvals/proofs';
import { DeviceInfo } from './device';

/**
 * 43 characters of base64url hold the 32 bytes of an Ed25519 key without padding.
 */
const device = { name: 'Pixel', platform: 'android', publicKey: 'aZ09-_'.padEnd(43, 'A') };

it.each([
  [{}, true],
  [{ name: 'n'.repeat(80) }, true],
  [{ name: 'n'.repeat(81) }, false],
  [{ name: '' }, false],
  [{ publicKey: 'A'.repeat(44) }, false],
  [{ publicKey: '+'.padEnd(43, 'A') }, false],
  [{ publicKey: `${'A'.repeat(43)}\n` }, false],
])('checks %o', (change, valid) => {
  const result = DeviceInfo.safeParse({ ...device, ...change });
  expect(result.success).toBe(valid);
  // Each case that changes the key is a refusal, so a message must exist.
  if ('publicKey' in change) expect(result.error?.issues[0]?.message).toBe('base64url Ed25519 public key');
});

// The boolean is spelled `allow` or `deny`.
it('spells the texts that devices sign', () => {
  expect(refreshSigningString('d1', 1_700_000_000)).toBe('refresh:d1:1700000000');
  expect(nodeApprovalProofString('a', 'n', true, 17, 'x')).toBe('node-approval:v1:a:n:allow:17:x');
  expect(nodeApprovalProofString('a', 'n', false, 17, 'x')).toBe('node-approval:v1:a:n:deny:17:x');
});
