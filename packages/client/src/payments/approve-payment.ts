// From the user's choice to the paid purchase: checks it, has it signed, posts it, and takes it through the bank.

import { isAwaitingUser, type Payment } from '@ruvo/protocol/payments/payment';
import type { SpendLimits } from '@ruvo/protocol/payments/payment-limits';
import { paymentApprovalString, paymentHash } from '@ruvo/protocol/payments/payment-proof';
import type { RouteKind } from '@ruvo/protocol/payments/payment-routes';

export interface PaymentChoice {
  route: RouteKind | null;
  /** A saved card, which only "network_token" needs. */
  paymentMethodId: string | null;
  /** The limits that the approval raises the user's to. */
  raise?: SpendLimits | null;
}

export interface PaymentProofRequest {
  paymentId: string;
  route: RouteKind;
  paymentMethodId: string | null;
  /** Whole Unix seconds. */
  ts: number;
  hash: string;
  /** What is to be signed. */
  approvalString: string;
  raise: SpendLimits | null;
}

/** How a simulated bank answered; a real one tells the server itself. */
export type BankAnswer = { fake3ds?: 'complete' | 'fail' } | undefined;

export interface PaymentApprovalContext {
  client: {
    approvePayment(id: string, approval: object): Promise<Payment>;
    syncPayment(id: string, body?: object): Promise<Payment>;
  };
  userId: string;
  /** Makes sure that it is the user, and returns the proof to post. */
  prove(request: PaymentProofRequest): Promise<object>;
  /** Takes the user through their bank's confirmation. */
  handleNextAction(payment: Payment): Promise<BankAnswer>;
  now?: () => number;
}

const REFUSALS = {
  expired: 'This payment can no longer be approved.',
  no_route: 'Choose how to pay first.',
  no_method: 'Add a card first.',
  cancelled: 'Approval cancelled.',
};

/** Nothing was sent. The message is for the user. */
export class PaymentApprovalError extends Error {
  constructor(
    readonly code: keyof typeof REFUSALS,
    message = REFUSALS[code],
  ) {
    super(message);
  }
}

/** `onAnswer` hears of the approval before the bank does. */
export async function approvePayment(
  context: PaymentApprovalContext,
  payment: Payment,
  choice: PaymentChoice,
  onAnswer?: (payment: Payment) => void,
): Promise<Payment> {
  const { client, userId, now = Date.now } = context;
  const { id, status, routes = [] } = payment;
  if (status !== 'proposed' || !isAwaitingUser(payment, now())) throw new PaymentApprovalError('expired');
  const route = routes.find(({ kind }) => kind === choice.route);
  if (!route?.available) throw new PaymentApprovalError('no_route');
  const { kind } = route;
  const paymentMethodId = kind === 'network_token' ? choice.paymentMethodId : null;
  if (kind === 'network_token' && !paymentMethodId) throw new PaymentApprovalError('no_method');

  // What is signed and what is posted must be the same.
  const ts = Math.floor(now() / 1000);
  const raise = choice.raise ?? null;
  const hash = paymentHash(payment, userId, kind, paymentMethodId);
  const approvalString = paymentApprovalString(hash, ts, raise);
  const request = { paymentId: id, route: kind, paymentMethodId, ts, hash, approvalString, raise };
  const proof = await context.prove(request).catch((error: unknown) => {
    throw new PaymentApprovalError('cancelled', (error instanceof Error && error.message) || undefined);
  });

  const approval = { route: kind, paymentMethodId, ts, proof, ...(raise && { raise }) };
  const answer = await client.approvePayment(id, approval);
  try {
    onAnswer?.(answer);
  } catch {
    // The purchase goes on.
  }
  return answer.status === 'requires_action' && answer.nextAction ? finishAction(context, answer) : answer;
}

/** The bank's confirmation. What came of it, the server says. */
export async function finishAction(
  {
    client,
    handleNextAction,
  }: Pick<PaymentApprovalContext, 'handleNextAction'> & {
    client: Pick<PaymentApprovalContext['client'], 'syncPayment'>;
  },
  payment: Payment,
): Promise<Payment> {
  const answer = await handleNextAction(payment);
  return client.syncPayment(payment.id, answer?.fake3ds ? { fake3ds: answer.fake3ds } : {});
}
