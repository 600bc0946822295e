// The rules by which copies of a purchase, from lists and from events, become one list.

import type { Payment } from '@ruvo/client/account/account-types';
import { isRecord } from '@ruvo/protocol/values/json-record';

const STATUSES: readonly unknown[] = [
  'proposed',
  'processing',
  'requires_action',
  'authorized',
  'succeeded',
  'partially_refunded',
  'refunded',
  'declined',
  'expired',
  'failed',
  'canceled',
];
const AWAITING_USER = ['proposed', 'requires_action'];

/** Events carry either a whole payment, or only the news that one has changed. */
export const isPayment = (value: unknown): value is Payment =>
  isRecord(value) &&
  typeof value.id === 'string' &&
  typeof value.amountMinor === 'number' &&
  typeof value.updatedAt === 'string' &&
  STATUSES.includes(value.status);

const timeOf = (date: string | null | undefined) => Date.parse(date ?? '') || 0;

/** Adds the payment, or replaces an older copy of it. A newer copy in the list stays. */
export function upsertPayment(payments: Payment[], payment: Payment): Payment[] {
  const listed = payments.find(({ id }) => id === payment.id);
  if (!listed) return [payment, ...payments];
  if (timeOf(listed.updatedAt) > timeOf(payment.updatedAt)) return payments;
  return payments.map((other) => (other === listed ? payment : other));
}

export const historyOrder = (payments: Payment[]): Payment[] =>
  [...payments].sort((a, b) => timeOf(b.createdAt) - timeOf(a.createdAt));

/** The payments that wait for the user. Leaves out those of `chat`, which shows its own. */
export const pendingElsewhere = (payments: Payment[], chat: string | null, now: number): Payment[] =>
  payments.filter(
    ({ status, expiresAt, sessionId }) =>
      AWAITING_USER.includes(status) && timeOf(expiresAt) > now && (chat === null || sessionId !== chat),
  );
