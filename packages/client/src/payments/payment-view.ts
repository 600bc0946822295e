// How screens show a payment.

import { formatMoney } from '@ruvo/protocol/payments/money';
import type { Payment, PaymentItem, PaymentStatus } from '@ruvo/protocol/payments/payment';
import type { RouteKind } from '@ruvo/protocol/payments/payment-routes';
import { methodLabel, routeOptionText } from '@ruvo/protocol/payments/payment-words';
import { fill } from '@ruvo/protocol/values/fill';

interface StatusTone {
  tone: 'warn' | 'busy' | 'ok' | 'accent' | 'dim' | 'bad';
  icon: string;
}

/**
 * Looked up by plain string, so a status outside this table yields undefined instead of a type
 * error; callers of `statusTone` have to handle that.
 */
const TONES = new Map<string, StatusTone>([
  ['proposed', { tone: 'warn', icon: 'time-outline' }],
  ['processing', { tone: 'busy', icon: 'sync' }],
  ['requires_action', { tone: 'warn', icon: 'shield-half' }],
  ['authorized', { tone: 'busy', icon: 'checkmark-circle' }],
  ['succeeded', { tone: 'ok', icon: 'checkmark-circle' }],
  ['partially_refunded', { tone: 'accent', icon: 'return-down-back' }],
  ['refunded', { tone: 'accent', icon: 'return-down-back' }],
  ['declined', { tone: 'dim', icon: 'close-circle' }],
  ['expired', { tone: 'dim', icon: 'hourglass-outline' }],
  ['canceled', { tone: 'dim', icon: 'ban' }],
  ['failed', { tone: 'bad', icon: 'alert-circle' }],
]);

/** Undefined for a status that this version doesn't know. */
export const statusTone = (status: string): StatusTone | undefined => TONES.get(status);

/** Such as "1:05". */
export function countdownText(seconds: number): string {
  // Rounds down before splitting, so 59.9 shows 0:59 and never 0:60. Times already past stay at
  // 0:00.
  const left = Math.max(0, Math.floor(seconds));
  return `${Math.floor(left / 60)}:${String(left % 60).padStart(2, '0')}`;
}

/** What happens with the user's money when they pay like this. */
export function routeExplanation(
  kind: RouteKind,
  { merchant, amountMinor, currency, routes = [] }: Payment,
  say = fill,
  money = formatMoney,
): string {
  if (kind === 'network_token') {
    // `say` receives the template and its values separately, so a function passed in its place
    // sees the whole sentence before anything is filled in.
    return say(
      '{merchant} gets a one-time card token limited to {amount}; your card number is never shared.',
      { merchant: merchant.name, amount: money(amountMinor, currency) },
    );
  }
  if (kind === 'merchant_api') {
    return 'Paid from your own Duffel balance; Ruvo books exactly this offer and Duffel confirms the order.';
  }
  // `||` rather than `??`, because an empty account text must also fall back to the merchant's
  // name.
  const account = routes.find((route) => route.kind === 'merchant_account')?.params.account || merchant.name;
  return say('Ruvo places the order in your {account} account, charged to the card you saved there.', {
    account,
  });
}

/**
 * Statuses for which `paidWithLine` may say "Paid with". Others, such as `processing` or
 * `authorized`, get the bare card label, which claims no finished payment.
 */
const MONEY_WENT: readonly PaymentStatus[] = ['succeeded', 'partially_refunded', 'refunded'];

/**
 * Null means that there is nothing to show. A route other than the card token is described by its
 * own entry in `routes`, and when that entry is absent the card is not named instead, since the
 * payment didn't go that way.
 */
export function paidWithLine(payment: Payment, say = fill): string | null {
  const { status, route, method, routes = [] } = payment;
  if (status === 'declined' || status === 'expired') return null;
  if (route && route !== 'network_token') {
    const used = routes.find(({ kind }) => kind === route);
    return used ? routeOptionText(used) : null;
  }
  if (!method) return null;
  const card = methodLabel(method);
  return MONEY_WENT.includes(status) ? say('Paid with {card}', { card }) : card;
}

export const REFUND_BY_MERCHANT_TEXT = 'Refunds go through the merchant — ask Ruvo to request one';

/**
 * A fully refunded payment doesn't count here, so it offers neither a refund button nor the way
 * through the merchant.
 */
const isPaid = ({ status }: Payment) => status === 'succeeded' || status === 'partially_refunded';

/**
 * Compares with what was captured, not with the amount asked for: 5 refunded of 5 captured leaves
 * nothing, even if the status still says `succeeded`.
 */
export const canRefund = (payment: Payment): boolean =>
  payment.refundable && isPaid(payment) && payment.amountRefundedMinor < payment.amountCapturedMinor;

export const refundsViaMerchant = (payment: Payment): boolean => !payment.refundable && isPaid(payment);

/** A record may leave out all but the item's name. */
export function itemLine(
  { name, quantity = 1, unitAmountMinor = null }: PaymentItem,
  currency: string,
  money = formatMoney,
) {
  // Only a null price hides the amount. A price of 0 is a real price and is formatted like the
  // rest.
  return {
    label: quantity > 1 ? `${name} × ${quantity}` : name,
    amount: unitAmountMinor === null ? null : money(unitAmountMinor * quantity, currency),
  };
}

/** Where the payment can be confirmed in a browser. */
export const webPaymentUrl = (webUrl: string, id: string): string =>
  `${webUrl.replace(/\/$/, '')}/app/payments#payment-${encodeURIComponent(id)}`;

/** Such as "May 4, 2026 · 6:30 PM". Empty when the time can't be read. */
export function dateLabel(time: string, locale?: string): string {
  const date = new Date(time);
  // An unreadable time doesn't throw; the formatting calls below would print "Invalid Date" on the
  // screen.
  if (Number.isNaN(date.getTime())) return '';
  // Day and time are formatted apart so that the dot can stand between them. Both use the device's
  // time zone.
  const day = date.toLocaleDateString(locale, { month: 'short', day: 'numeric', year: 'numeric' });
  return `${day} · ${date.toLocaleTimeString(locale, { hour: 'numeric', minute: '2-digit' })}`;
}
