// Actions of paired computers that wait for the user. Whoever allows one on a phone signs it there, so that the computer
// knows that this phone said yes, and not just somebody with the account.

import { nodeApprovalProofString } from '@ruvo/protocol/approvals/proofs';
import type { NodeApproval, NodeApprovalProof } from '../account/account-types';

/** Those that haven't expired, soonest expiry first. */
export const livePending = (approvals: NodeApproval[], now = Date.now()): NodeApproval[] =>
  approvals.filter(({ expiresAt }) => expiresAt > now).sort((a, b) => a.expiresAt - b.expiresAt);

export const approvalSecondsLeft = ({ expiresAt }: Pick<NodeApproval, 'expiresAt'>, now = Date.now()) =>
  Math.max(0, Math.ceil((expiresAt - now) / 1000));

const NONCE_MIN = 16;

/** Whether the computer is new enough to check a phone's signature. */
export const canAllowOnPhone = ({ nonce }: Pick<NodeApproval, 'nonce'>) =>
  typeof nonce === 'string' && nonce.length >= NONCE_MIN;

/** `signer` is the phone's device id; `sign` returns the signature of a text. */
export async function signNodeApproval(
  approval: NodeApproval,
  signer: string,
  sign: (text: string) => Promise<string>,
  now = Date.now(),
): Promise<NodeApprovalProof> {
  if (!canAllowOnPhone(approval)) {
    throw new Error("This computer's Ruvo AI needs an update before the phone can allow its actions.");
  }
  const { id, nodeId, nonce } = approval;
  const ts = Math.floor(now / 1000);
  const sig = await sign(nodeApprovalProofString(id, nodeId, true, ts, nonce));
  return { ts, nonce, signer, sig };
}
