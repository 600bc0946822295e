// How the approval of a store's change is told, and which ones are shown.

import type { ShopifyApproval, ShopifyClient } from '@ruvo/protocol/stores/store-records';
import { fill } from '@ruvo/protocol/values/fill';
import { apiCode } from './store-views';

/** So long a decided one stays, so that its outcome can be read. */
export const DECIDED_VISIBLE_MS = 6000;

/** Zero when it is missing or can't be read. */
export const msOf = (time: string | null | undefined) => Date.parse(time ?? '') || 0;

export const isPendingApproval = ({ status, expiresAt }: ShopifyApproval, now = Date.now()) =>
  status === 'pending' && msOf(expiresAt) > now;

const isHigh = ({ risk }: ShopifyApproval) => risk === 'high';

/** In the order in which they should be decided. */
export const pendingApprovals = (approvals: readonly ShopifyApproval[], now = Date.now()) =>
  approvals
    .filter((approval) => isPendingApproval(approval, now))
    .sort((a, b) => Number(isHigh(b)) - Number(isHigh(a)) || msOf(a.createdAt) - msOf(b.createdAt));

const wasJustDecided = ({ status, decidedAt }: ShopifyApproval, now: number) =>
  (status === 'approved' || status === 'denied') &&
  msOf(decidedAt) > 0 &&
  now - msOf(decidedAt) < DECIDED_VISIBLE_MS;

/** `isInSight` tells of those that somebody answers here, or has just answered. */
export function visibleApprovals(
  approvals: readonly ShopifyApproval[],
  now = Date.now(),
  isInSight = (_id: string) => false,
): ShopifyApproval[] {
  const waiting = pendingApprovals(approvals, now);
  const isTold = (one: ShopifyApproval) => isInSight(one.id) || wasJustDecided(one, now);
  return [...waiting, ...approvals.filter((one) => !waiting.includes(one) && isTold(one))];
}

export const clientName = ({ kind, label }: ShopifyClient) => (kind === 'ostrel' ? 'Ruvo' : label || kind);

/** Such as "4:05", or null when it's over. */
export function timeLeft(expiresAt: string, now = Date.now()): string | null {
  const left = msOf(expiresAt) - now;
  if (left <= 0) return null;
  // The last second counts as one until it is over.
  const seconds = Math.max(1, Math.floor(left / 1000));
  return seconds < 60
    ? `${seconds}s`
    : `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

const OUTCOMES = new Map<string, string>([
  ['approved', 'Approved'],
  ['denied', 'Denied'],
  ['cancelled', 'Cancelled'],
]);

export function approvalView(approval: ShopifyApproval, now = Date.now(), say = fill) {
  const { status, title, shop, client, expiresAt } = approval;
  const high = isHigh(approval);
  const left = status === 'pending' ? timeLeft(expiresAt, now) : null;
  const outcome = left ? null : (OUTCOMES.get(status) ?? 'Expired');
  const who = clientName(client);
  return {
    high,
    /** How long it can still be decided. */
    left,
    outcome,
    clientLine: say('{who} wants to', { who }),
    a11y: [
      high ? say('High risk', {}) : '',
      say('{who} wants to {title}', { who, title }),
      shop,
      left ? say('{time} left', { time: left }) : say(outcome ?? '', {}),
    ]
      .filter(Boolean)
      .join('. '),
  };
}

/** Null where the error speaks for itself. */
export function decideFailure(error: unknown): string | null {
  const { status } = apiCode(error);
  if (status === 404) return 'This approval is gone. It may have been decided somewhere else.';
  return status === 409 ? 'This approval was already decided or has expired.' : null;
}
