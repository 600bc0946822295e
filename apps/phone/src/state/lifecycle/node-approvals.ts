// Answers what a paired computer wants to do. Saying yes takes a signature, whose key needs the user's fingerprint or face.

import type { NodeApproval, NodeApprovalProof } from '@ruvo/client/account/account-types';
import { livePending, signNodeApproval } from '@ruvo/client/computers/node-approvals';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { recordAnswer } from '#/state/account/approval-log';
import { ostrel } from '#/state/connection/ostrel';
import { sure, type Tell } from '#/state/connection/sure';
import { createSlot } from '#/state/registries';
import { refreshNodeApprovals } from './account-loads';

const { now } = ostrel.serverTime;

interface OwnersKey {
  /** Shows the prompt, checks by fingerprint or face that it is the user, and signs the text. */
  sign(text: string, prompt: string): Promise<string>;
  /** Sends what was signed. */
  send(run: () => Promise<boolean>): Promise<boolean>;
}

/** The phone's payment key. While it is empty, the phone can only decline. */
export const ownersKey = createSlot<OwnersKey>();

/** The service tells only of those that wait: somebody may have answered at the computer, or nobody in time. */
async function whatCameOf({ id }: NodeApproval): Promise<null | undefined> {
  const isWaiting = (await ostrel.nodeApprovals()).some((waiting) => waiting.id === id);
  return isWaiting ? undefined : null;
}

/**
 * Returns false when it was answered before, or is gone; null when only the computer knows whether this answer counted.
 * `tell` hears when nobody knows whether it has arrived.
 */
export async function answerNodeApproval(
  approval: NodeApproval,
  allow: boolean,
  prompt = 'Allow Ruvo to act on your Mac',
  tell: Tell = () => {},
): Promise<boolean | null> {
  const proof = allow ? await prove(approval, prompt) : undefined;
  const send = () => ostrel.answerNodeApproval(approval.id, allow, proof);
  const sendProof = () => ownersKey.get()?.send(send) ?? send();
  try {
    const answered = await sure<boolean | null>(sendProof, () => whatCameOf(approval), {
      again: !allow,
      tell,
    });
    if (answered) recordAnswer(approval.id, approval.summary, allow);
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
  const key = ownersKey.get();
  if (!key) throw new Error("Ruvo can't check here that it's you. Allow it on the computer itself.");
  const proof = await signNodeApproval(approval, signer, (text) => key.sign(text, prompt), now());
  // The signature doesn't cover what the user has read, and that may have changed without any news of it.
  await refreshNodeApprovals();
  const { nodeApprovals, failures } = getState();
  if (account.aborted || failures.nodeApprovals) throw new Error(failures.nodeApprovals ?? 'Sign in first.');
  const current = nodeApprovals.find(({ id }) => id === approval.id);
  if (current && current !== approval)
    throw new Error('This has changed. Read it again before you allow it.');
  return proof;
}

/** The computers have declined them by themselves. */
export function dropExpiredNodeApprovals() {
  setState(({ nodeApprovals }) => ({ nodeApprovals: livePending(nodeApprovals, now()) }));
  void refreshNodeApprovals();
}

export const postponeNodeApproval = (id: string) =>
  setState(({ nodeApprovalsLater }) => ({ nodeApprovalsLater: [...nodeApprovalsLater, id] }));

/** Shows it again. */
export const reviewNodeApproval = (id: string) =>
  setState(({ nodeApprovalsLater }) => ({
    nodeApprovalsLater: nodeApprovalsLater.filter((later) => later !== id),
  }));
