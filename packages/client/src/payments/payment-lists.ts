// Which payments are shown where, and in which order.

import {
  AWAITING_USER_STATUSES,
  isAwaitingUser,
  PAYMENT_STATUSES,
  type Payment,
  type PaymentMethod,
  type PaymentStatus,
} from '@ruvo/protocol/payments/payment';
import { isRecord, isText, recordOf } from '@ruvo/protocol/values/json-record';
import { toMs } from '../time-values';

const STATUSES: readonly unknown[] = PAYMENT_STATUSES;

/** Events carry either a whole payment, or only the news that one has changed. */
export const isPayment = (value: unknown): value is Payment =>
  isRecord(value) &&
  typeof value.id === 'string' &&
  typeof value.amountMinor === 'number' &&
  typeof value.updatedAt === 'string' &&
  STATUSES.includes(value.status);

/** Null for what no screen could show. Whoever approves a payment signs it as it came: nothing in it may change here. */
export const readPayment = (row: unknown): Payment | null =>
  isRecord(row) && [row.id, row.updatedAt, row.currency, recordOf(row.merchant).name].every(isText)
    ? (row as unknown as Payment)
    : null;

export const readCard = (row: unknown): PaymentMethod | null =>
  isRecord(row) && isText(row.id) && isText(row.last4) ? (row as unknown as PaymentMethod) : null;

/** Newest first. */
export const historyOrder = (payments: readonly Payment[]): Payment[] =>
  [...payments].sort((a, b) => toMs(b.createdAt) - toMs(a.createdAt));

/** Oldest first, as the chat asked for them. */
export const paymentsForSession = (payments: readonly Payment[], chat: string | null): Payment[] =>
  payments
    .filter(({ sessionId }) => chat !== null && sessionId === chat)
    .sort((a, b) => toMs(a.createdAt) - toMs(b.createdAt));

/** The payments that wait for the user. Leaves out those of `chat`, which shows its own. */
export const pendingElsewhere = (
  payments: readonly Payment[],
  chat: string | null,
  now = Date.now(),
): Payment[] =>
  payments.filter((payment) => isAwaitingUser(payment, now) && (chat === null || payment.sessionId !== chat));

/** Those that wait for the user, soonest expiry first, and all others, newest first. */
export function splitHistory(payments: readonly Payment[], now = Date.now()) {
  const waiting = payments.filter((payment) => isAwaitingUser(payment, now));
  const past = payments.filter((payment) => !isAwaitingUser(payment, now));
  return {
    waiting: waiting.sort((a, b) => toMs(a.expiresAt) - toMs(b.expiresAt)),
    past: historyOrder(past),
  };
}

export type HistoryFilter = 'all' | 'paid' | 'unpaid';

const PAID: readonly PaymentStatus[] = [
  'succeeded',
  'partially_refunded',
  'refunded',
  'authorized',
  'processing',
];
const UNPAID: readonly PaymentStatus[] = ['declined', 'expired', 'failed', 'canceled'];

export function historyFilter(payment: Payment, filter: HistoryFilter, now = Date.now()): boolean {
  if (filter === 'all') return true;
  const ranOut = AWAITING_USER_STATUSES.includes(payment.status) && !isAwaitingUser(payment, now);
  return (filter === 'paid' ? PAID : UNPAID).includes(ranOut ? 'expired' : payment.status);
}
