// Answers what a paired computer wants to do. Saying yes takes a signature, whose key needs the user's fingerprint or face.

import type { NodeApproval, NodeApprovalProof } from '@ruvo/client/account/account-types';
import { livePending, signNodeApproval } from '@ruvo/client/computers/node-approvals';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { createSlot } from '#/state/registries';
import { refreshNodeApprovals } from './account-loads';

/** Shows the prompt, checks by fingerprint or face that it is the user, and signs the text. */
type Sign = (text: string, prompt: string) => Promise<string>;

/** The phone's payment key. While it is empty, the phone can only decline. */
export const paymentKeySign = createSlot<Sign>();

/** Returns false when it was answered before, or is gone. */
export async function answerNodeApproval(
  approval: NodeApproval,
  allow: boolean,
  prompt = 'Allow Ruvo to act on your Mac',
): Promise<boolean> {
  const proof = allow ? await prove(approval, prompt) : undefined;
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

async function prove(approval: NodeApproval, prompt: string): Promise<NodeApprovalProof> {
  const account = accountSignal();
  const signer = ostrel.deviceId;
  if (!signer) throw new Error('Sign in first.');
  const sign = paymentKeySign.get();
  if (!sign) throw new Error("Ruvo can't check here that it's you. Allow it on the computer itself.");
  const proof = await signNodeApproval(approval, signer, (text) => sign(text, prompt), clock.now());
  if (account.aborted) throw new Error('Sign in first.');
  // The signature doesn't cover what the user has read.
  const current = getState().nodeApprovals.find(({ id }) => id === approval.id);
  if (current && current !== approval)
    throw new Error('This has changed. Read it again before you allow it.');
  return proof;
}

/** The computers have declined them by themselves. */
export function dropExpiredNodeApprovals() {
  setState(({ nodeApprovals }) => ({ nodeApprovals: livePending(nodeApprovals, clock.now()) }));
  void refreshNodeApprovals();
}

export const postponeNodeApproval = (id: string) =>
  setState(({ nodeApprovalsLater }) => ({ nodeApprovalsLater: [...nodeApprovalsLater, id] }));

/** Shows it again. */
export const reviewNodeApproval = (id: string) =>
  setState(({ nodeApprovalsLater }) => ({
    nodeApprovalsLater: nodeApprovalsLater.filter((later) => later !== id),
  }));
