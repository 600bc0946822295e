import { OstrelApiError } from '@ruvo/client/calls/errors';
import { toolLabel } from '@ruvo/client/organization/approval-words';
import { amountText } from '@ruvo/client/organization/money-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { approvalProofString } from '@ruvo/protocol/organization/approval-decision';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { haptic } from '#/design/buttons/haptic';
import { paymentKey } from '#/features/approvals/payment-key';
import { findApproval, markDecided, work } from '#/features/work/work-store';
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr, trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { answered } from '#/state/connection/answered';
import { decideError } from './decide-error';

const LOOK_LIMIT_MS = 5000;

/** Fails with an error whose message is for the user. */
export async function decide({ id }: WorkApproval, approve: boolean, proof?: Proof) {
  const account = accountSignal();
  const wanted = approve ? 'approved' : 'denied';
  try {
    await answered(() => work.decide(id, approve, proof && { proof }));
  } catch (error) {
    // Somebody else may have decided, or only the answer got lost.
    const found = await findApproval(id, LOOK_LIMIT_MS).catch(() => null);
    const isRefused = error instanceof OstrelApiError && error.status < 500;
    if (isRefused || found?.status !== wanted) throw new Error(decideError(error));
  }
  if (account.aborted) return;
  markDecided(id, wanted);
  void (approve ? haptic.success() : haptic.warn());
}

type Proof = NonNullable<NonNullable<Parameters<typeof work.decide>[2]>['proof']>;

/** What the phone asks its owner to confirm. */
export function confirmationOf(approval: WorkApproval): string {
  const amount = amountText(approval);
  return amount
    ? trf('Confirm payment of {amount}', { amount: inOnePiece(shownText(amount)) })
    : trf('Confirm: {tool}', { tool: shownText(toolLabel(approval.tool)) });
}

/** Only the phone's owner can approve what moves money. After the end of `consent` nothing is sent any more. */
export async function approveMoney(approval: WorkApproval, consent: AbortSignal) {
  const account = accountSignal();
  const userId = getState().user?.id;
  if (!userId) throw new Error(tr('Sign in first.'));
  const ts = Math.floor(clock.now() / 1000);
  const text = approvalProofString(approval.id, userId, ts);
  const sig = await paymentKey.sign(text, confirmationOf(approval)).catch((error) => {
    throw new Error(decideError(error));
  });
  if (consent.aborted || account.aborted) throw new Error('');
  await decide(approval, true, { kind: 'device', sig, ts });
}
