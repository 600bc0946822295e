// What teammates and assistants may only do once a member has allowed it.

import { randomUUID } from 'node:crypto';
import { approvalProofString, type DecideBody } from '@ruvo/protocol/organization/approval-decision';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { paymentKeyOf } from '../payments';
import { notFound, Refusal } from '../refusal';
import { isSigned } from '../signature';
import type { Account, Device } from '../world';
import type { Company } from './company';

const DAY_MS = 86_400_000;
/** By how many seconds the phone's clock may be wrong. */
const CLOCK_SKEW_S = 120;

/**
 * `requiresPasskey` makes decide() ask for a signed proof before this one is approved. The other
 * example goes without.
 */
const INVOICE: Partial<WorkApproval> = {
  tool: 'request_payment',
  requesterKind: 'agent',
  requesterName: 'Ledger',
  reason: 'The invoice matches the order and the last three bills.',
  risk: { score: 3, money: 2, reach: 3, reversibility: 3 },
  amountMinor: 48_050,
  currency: 'USD',
  requiresPasskey: true,
  argsPreview: { vendor: 'Costa Paper Supplies', invoice: '2026-1187', due: '2027-01-15' },
};

const REPLY: Partial<WorkApproval> = {
  tool: 'send_email',
  requesterKind: 'agent',
  requesterName: 'Relay',
  tainted: true,
  taintReasons: ['An e-mail from outside the company was read.'],
  risk: { score: 2, reach: 3, reversibility: 2, sensitivity: 1 },
  argsPreview: {
    to: 'marta@example.com',
    subject: 'Your stay in May',
    text: 'The room with the balcony is free.',
  },
};

export class Approvals {
  readonly all: WorkApproval[] = [];

  /**
   * raise() puts the newest in front, so the invoice heads the list. It also announces through the
   * company, which is still being built at this point; that works because the company sets up its
   * members before its approvals.
   */
  constructor(private readonly company: Company) {
    this.raise(REPLY);
    this.raise(INVOICE);
  }

  /**
   * What is given overrides the defaults, the id and the times included. Without such values the
   * approval is pending and lapses after a day.
   */
  raise(given: Partial<WorkApproval>): WorkApproval {
    const now = Date.now();
    const approval: WorkApproval = {
      id: randomUUID(),
      tool: 'send_email',
      status: 'pending',
      risk: { score: 1 },
      createdAt: new Date(now).toISOString(),
      expiresAt: new Date(now + DAY_MS).toISOString(),
      ...given,
    };
    this.all.unshift(approval);
    this.company.announce('work_approval');
    return approval;
  }

  #settle(id: string, approve: boolean) {
    const approval = this.all.find((one) => one.id === id);
    if (!approval) throw notFound('approval');
    // Nothing changes the status when the time runs out, so a lapsed approval still says pending
    // and the clock has to be asked as well. Both cases get the same refusal.
    if (approval.status !== 'pending' || Date.parse(approval.expiresAt) < Date.now()) {
      throw new Refusal(409, 'already_decided', 'This was decided already.');
    }
    approval.status = approve ? 'approved' : 'denied';
    this.company.announce('work_approval');
  }

  /** A colleague decides. */
  decideElsewhere = (id: string, approve: boolean) => this.#settle(id, approve);

  /**
   * Denying needs no proof, and neither does approving something without `requiresPasskey`. One
   * that is already decided skips the proof too, so that #settle() can answer that it was decided
   * and not that the proof is bad. The proof comes before #settle(), which changes the status.
   */
  decide(account: Account, device: Device, id: string, { approve, proof }: DecideBody) {
    const approval = this.all.find((one) => one.id === id);
    if (!approval) throw notFound('approval');
    if (approve && approval.requiresPasskey && approval.status === 'pending') {
      checkProof(account, device, id, proof);
    }
    this.#settle(id, approve);
  }
}

function checkProof(account: Account, device: Device, id: string, proof: DecideBody['proof']) {
  const { publicKey } = paymentKeyOf(device);
  // The proof's time is in seconds. A phone that is 90 seconds ahead or behind passes, one that is
  // 121 seconds off doesn't. A missing proof or one of another kind counts as not timely, which is
  // why `proof.ts` and `proof.sig` may be read further down. The signature covers the approval,
  // the account and the time, so it doesn't fit another approval or account.
  const isTimely = proof?.kind === 'device' && Math.abs(proof.ts - Date.now() / 1000) <= CLOCK_SKEW_S;
  if (
    !publicKey ||
    !isTimely ||
    !isSigned(approvalProofString(id, account.id, proof.ts), proof.sig, publicKey)
  ) {
    throw new Refusal(403, 'bad_proof', 'This phone could not prove who approves.');
  }
}
