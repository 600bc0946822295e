// What a payment means for the user's spending limits.

import type { Settings } from '@ruvo/protocol/account/settings';
import { currencyExponent, formatMoney, limitMinor } from '@ruvo/protocol/payments/money';
import { COMMITTED_STATUSES, type Payment, type PaymentCap } from '@ruvo/protocol/payments/payment';
import { limitState, type OverLimit, SPEND_LIMIT_MAX } from '@ruvo/protocol/payments/payment-limits';
import { fill } from '@ruvo/protocol/values/fill';

type Limits = Pick<Settings, 'currency' | 'spendCapPerTxn' | 'spendCapMonthly'>;

/** Such as "≈ $73.46 of your CAD limit (1 USD = 1.3564 CAD)". Null where both have the same currency. */
export function capNote(
  { cap, currency }: Pick<Payment, 'cap' | 'currency'>,
  say = fill,
  money = formatMoney,
): string | null {
  const [from, to] = [currency.toUpperCase(), cap?.currency.toUpperCase()];
  if (!cap || !to || from === to) return null;
  const values = { amount: money(cap.amountMinor, to), currency: to };
  if (!cap.fxRate) return say('≈ {amount} of your {currency} limit', values);
  const rate = `1 ${from} = ${rateText(cap.fxRate)} ${to}`;
  return say('≈ {amount} of your {currency} limit ({rate})', { ...values, rate });
}

/** With four decimals, and more for a small one: three of its digits are told. */
function rateText(rate: number): string {
  const decimals = Math.min(20, Math.max(4, 2 - Math.floor(Math.log10(rate))));
  return rate.toFixed(decimals).replace(/\.?0+$/, '');
}

/** The settings keep limits in whole units of their currency. */
export const capMinor = (amount: number, currency: string): number =>
  Math.round(amount * 10 ** currencyExponent(currency));

/** What counts against this month's limit already. Months are those of the server, in UTC. */
export function monthCommittedMinor(
  payments: readonly Payment[],
  now = Date.now(),
  exceptId?: string,
): number {
  const today = new Date(now);
  const monthStart = Date.UTC(today.getUTCFullYear(), today.getUTCMonth());
  return payments
    .filter(({ id, status }) => id !== exceptId && COMMITTED_STATUSES.includes(status))
    .filter(({ createdAt }) => !(Date.parse(createdAt) < monthStart))
    .reduce((sum, payment) => sum + committedMinor(payment), 0);
}

function committedMinor({ cap, amountMinor, amountRefundedMinor }: Payment): number {
  const capped = cap?.amountMinor ?? 0;
  const refunded = amountMinor > 0 ? Math.round((amountRefundedMinor / amountMinor) * capped) : 0;
  return Math.max(0, capped - refunded);
}

/** How a payment breaks these limits, when so much of the month's has been used. Null when it fits. */
export function overLimits(
  { amountMinor, currency }: PaymentCap,
  { currency: own, spendCapPerTxn, spendCapMonthly }: Limits,
  monthUsedMinor: number,
): OverLimit | null {
  const [perMinor = 0, monthlyMinor = 0, ceiling = 0] = [
    spendCapPerTxn,
    spendCapMonthly,
    SPEND_LIMIT_MAX,
  ].map((amount) => limitMinor(amount, own));
  const limits = { perMinor, monthlyMinor, currency: own };
  return limitState(amountMinor, currency, limits, monthUsedMinor, ceiling);
}

/** What the server said of a payment may be older than the user's limits. */
export const overLimitsNow = (
  { cap }: Pick<Payment, 'cap'>,
  told: OverLimit | null | undefined,
  limits: Limits | null,
): OverLimit | null | undefined =>
  told && cap && limits ? overLimits(cap, limits, told.monthUsedMinor) : told;

/** An estimate, for payments of which the server didn't say whether they fit the limits. */
export function capWarning(
  { id, cap }: Pick<Payment, 'id' | 'cap'>,
  settings: Limits | null | undefined,
  payments: readonly Payment[],
  now = Date.now(),
  say = fill,
  money = formatMoney,
): string | null {
  const currency = settings?.currency.toUpperCase();
  if (!settings || !cap || !currency || cap.currency.toUpperCase() !== currency) return null;
  const perPurchase = capMinor(settings.spendCapPerTxn, currency);
  if (cap.amountMinor > perPurchase) {
    return say(
      'Above your per-purchase limit of {limit}. Raise it in Settings → Spending limits to approve.',
      { limit: money(perPurchase, currency) },
    );
  }
  const monthly = capMinor(settings.spendCapMonthly, currency);
  const used = monthCommittedMinor(payments, now, id);
  if (used + cap.amountMinor <= monthly) return null;
  return say('This would take you over your monthly limit of {limit} ({used} used).', {
    limit: money(monthly, currency),
    used: money(used, currency),
  });
}
