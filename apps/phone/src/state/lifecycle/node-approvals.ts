// Actions of paired computers that wait for the user. An answer that allows one carries a signature. Its key needs the
// user's fingerprint or face, so the computer knows that the answer comes from this phone and its owner.

import type { NodeApproval, NodeApprovalProof } from '@ruvo/client/account/account-types';
import { nodeApprovalProofString } from '@ruvo/protocol/approvals/proofs';
import { clock } from '#/platform/clock';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { createSlot } from '#/state/registries';
import { refreshNodeApprovals } from './account-loads';

/** Shows the prompt, checks by fingerprint or face that it is the user, and signs the text. */
type Sign = (text: string, prompt: string) => Promise<string>;

/** The phone's payment key. While it is empty, the phone can only decline. */
export const paymentKeySign = createSlot<Sign>();

const NONCE_MIN = 16;

/** Whether the computer is new enough to check a phone's signature. */
export const canAllowOnPhone = ({ nonce }: Pick<NodeApproval, 'nonce'>) => (nonce ?? '').length >= NONCE_MIN;

/** Returns false when it was answered before, or is gone. */
export async function answerNodeApproval(
  approval: NodeApproval,
  allow: boolean,
  prompt = 'Allow Ruvo to act on your Mac',
): Promise<boolean> {
  const proof = allow ? await signNodeApproval(approval, prompt) : undefined;
  try {
    const answered = await ostrel.answerNodeApproval(approval.id, allow, proof);
    setState(({ nodeApprovals }) => ({
      nodeApprovals: nodeApprovals.filter(({ id }) => id !== approval.id),
    }));
    return answered;
  } finally {
    void refreshNodeApprovals();
  }
}

async function signNodeApproval(
  { id, nodeId, nonce }: NodeApproval,
  prompt: string,
): Promise<NodeApprovalProof> {
  const signer = ostrel.deviceId;
  if (!signer) throw new Error('Sign in first.');
  if (!canAllowOnPhone({ nonce })) {
    throw new Error("This computer's Ruvo AI needs an update before the phone can allow its actions.");
  }
  const sign = paymentKeySign.get();
  if (!sign) throw new Error("Ruvo can't check here that it's you. Allow it on the computer itself.");
  const ts = Math.floor(clock.now() / 1000);
  const sig = await sign(nodeApprovalProofString(id, nodeId, true, ts, nonce), prompt);
  return { ts, nonce, signer, sig };
}

export const postponeNodeApproval = (id: string) =>
  setState(({ nodeApprovalsLater }) => ({ nodeApprovalsLater: [...nodeApprovalsLater, id] }));

/** Shows it again. */
export const reviewNodeApproval = (id: string) =>
  setState(({ nodeApprovalsLater }) => ({
    nodeApprovalsLater: nodeApprovalsLater.filter((later) => later !== id),
  }));
