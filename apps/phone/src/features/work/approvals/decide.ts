/*
 * Sends a yes or no on a work approval and brings the shared approvals store and the approval log
 * in line with it. For approvals that need a signature, prove makes a device proof, which decide
 * passes on with the answer. Every look at the server goes through lookFor, which feeds what it
 * finds to the store and then reads the store's own copy back. The log and the haptic come only
 * after the answer has gone through.
 */
import { isRefused } from '@ruvo/client/calls/errors';
import { toolLabel } from '@ruvo/client/organization/approval-words';
import { amountText } from '@ruvo/client/organization/money-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { approvalProofString, type DecideBody } from '@ruvo/protocol/organization/approval-decision';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { haptic } from '#/design/buttons/haptic';
import { ifAnswered, ifUnchanged } from '#/features/approvals/answers';
import { paymentKey } from '#/features/approvals/payment-key';
import { approvals, work } from '#/features/work/work-store';
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr, trf } from '#/i18n/lookup';
import { shownMoney } from '#/i18n/money';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { recordAnswer } from '#/state/account/approval-log';
import { ostrel } from '#/state/connection/ostrel';
import { sure, type Tell } from '#/state/connection/sure';
import { approvalKey } from './approval-key';
import { decideError } from './decide-error';

/**
 * The device variant alone, so prove can't return another kind of proof that the request type also
 * allows.
 */
type Proof = Extract<NonNullable<DecideBody['proof']>, { kind: 'device' }>;

/** What has become of it. The list of those that wait doesn't say. */
async function lookFor(id: string): Promise<WorkApproval | undefined> {
  const found = await work.approval(id);
  if (!found) return undefined;
  approvals.hear(found);
  return approvals.find(id);
}

export async function decide(approval: WorkApproval, isYes: boolean, tell: Tell, proof?: Proof) {
  const { id } = approval;
  // A yes counts only for what its giver saw, so the approval is read afresh and compared by
  // approvalKey. The result is dropped, so a mismatch can stop the yes only by throwing. A no
  // skips this step.
  if (isYes) ifUnchanged(await lookFor(id), approval, approvalKey);
  const status = isYes ? 'approved' : 'denied';
  const look = async () => ifAnswered(await lookFor(id), status);
  const send = () => paymentKey.send(() => work.decide(id, isYes, proof && { proof }));
  try {
    // Only a no is marked as one that may go out again. For a yes, look is there to find out what
    // became of it.
    await sure<unknown>(send, look, { again: !isYes, tell });
  } catch (error) {
    // Somebody else may have decided.
    if (isRefused(error)) await lookFor(id).catch(() => {});
    // Thrown on even after the fresh look, so a failed answer is neither logged nor felt as a
    // success.
    throw error;
  }
  approvals.hear({ ...approval, status });
  recordAnswer(id, toolLabel(approval.tool), isYes);
  void (isYes ? haptic.success() : haptic.warn());
}

/** What the phone asks its owner to confirm. */
export function confirmationOf(approval: WorkApproval): string {
  const amount = amountText(approval, shownMoney);
  return amount
    ? trf('Confirm payment of {amount}', { amount: inOnePiece(shownText(amount)) })
    : trf('Confirm: {tool}', { tool: shownText(toolLabel(approval.tool)) });
}

/** Only the phone's owner can approve what moves money. Fails with a message for them, which is empty after a no. */
export async function prove(approval: WorkApproval, consent: AbortSignal): Promise<Proof> {
  // Taken before the first await, so it belongs to the account that began the signing.
  const account = accountSignal();
  const userId = getState().user?.id;
  if (!userId) throw new Error(tr('Sign in first.'));
  // Whole seconds by the server's clock: 5999 ms gives 5. The same ts goes into the signed text
  // and into the proof, and the two must agree.
  const ts = Math.floor(ostrel.serverTime.now() / 1000);
  const text = approvalProofString(approval.id, userId, ts);
  const sig = await paymentKey.sign(text, confirmationOf(approval)).catch((error) => {
    throw new Error(decideError(error));
  });
  // Signing can take a while. If consent or the account ended meanwhile, the finished signature is
  // thrown away.
  if (consent.aborted || account.aborted) throw new Error('');
  return { kind: 'device', sig, ts };
}
