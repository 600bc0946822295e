// How the approval of a store's change is told, and which ones are shown.

import type { ShopifyApproval, ShopifyClient } from '@ruvo/protocol/stores/store-records';
import { fill } from '@ruvo/protocol/values/fill';
import { apiCode } from './store-views';

/** So long a decided one stays, so that its outcome can be read. */
export const DECIDED_VISIBLE_MS = 6000;

const msOf = (time: string | null | undefined) => Date.parse(time ?? '') || 0;

export const isPendingApproval = ({ status, expiresAt }: ShopifyApproval, now = Date.now()) =>
  status === 'pending' && msOf(expiresAt) > now;

const isHigh = ({ risk }: ShopifyApproval) => risk === 'high';

/** In the order in which they should be decided. */
export const pendingApprovals = (approvals: readonly ShopifyApproval[], now = Date.now()) =>
  approvals
    .filter((approval) => isPendingApproval(approval, now))
    .sort((a, b) => Number(isHigh(b)) - Number(isHigh(a)) || msOf(a.createdAt) - msOf(b.createdAt));

export const visibleApprovals = (approvals: readonly ShopifyApproval[], now = Date.now()) => [
  ...pendingApprovals(approvals, now),
  ...approvals.filter(
    ({ status, decidedAt }) =>
      (status === 'approved' || status === 'denied') &&
      msOf(decidedAt) > 0 &&
      now - msOf(decidedAt) < DECIDED_VISIBLE_MS,
  ),
];

export const clientName = ({ kind, label }: ShopifyClient) => (kind === 'ostrel' ? 'Ruvo' : label || kind);

/** Such as "4:05 left". */
export function remainingText(expiresAt: string, now = Date.now(), say = fill): string {
  const seconds = Math.floor((msOf(expiresAt) - now) / 1000);
  // The last second counts as one until it is over.
  if (seconds <= 0) return msOf(expiresAt) > now ? say('{time} left', { time: '1s' }) : say('Expired', {});
  const time =
    seconds < 60 ? `${seconds}s` : `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
  return say('{time} left', { time });
}

const OUTCOMES = new Map<string, string>([
  ['approved', 'Approved'],
  ['denied', 'Denied'],
  ['cancelled', 'Cancelled'],
]);

export function approvalView(approval: ShopifyApproval, now = Date.now(), say = fill) {
  const { status, title, shop, client, expiresAt } = approval;
  const high = isHigh(approval);
  const expired =
    status === 'expired' || status === 'cancelled' || (status === 'pending' && msOf(expiresAt) <= now);
  const outcome = OUTCOMES.get(status) ?? (expired ? 'Expired' : null);
  const who = clientName(client);
  const remaining = remainingText(expiresAt, now, say);
  return {
    high,
    secondStep: high,
    decided: status === 'approved' || status === 'denied',
    expired,
    whoLabel: who,
    clientLine: say('{who} wants to', { who }),
    remaining,
    riskLabel: high ? 'High risk' : 'Needs your OK',
    warning: high
      ? "This can move money, delete records or change many items at once. Some of it can't be undone."
      : null,
    outcome,
    a11y: [
      high ? say('High risk', {}) : '',
      say('{who} wants to {title}', { who, title }),
      shop,
      outcome ? say(outcome, {}) : remaining,
    ]
      .filter(Boolean)
      .join('. '),
  };
}

/** A browser can't make sure who it is. */
export const needsBiometric = (approval: ShopifyApproval, platform: string) =>
  isHigh(approval) && platform !== 'web';

/** Null where the error speaks for itself. */
export function decideFailure(error: unknown): string | null {
  const { status } = apiCode(error);
  if (status === 404) return 'This approval is gone. It may have been decided somewhere else.';
  return status === 409 ? 'This approval was already decided or has expired.' : null;
}
