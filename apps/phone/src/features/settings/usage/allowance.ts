// How much of today's AI allowance is left, in words.

import { isText, numberOf, recordOf } from '@ruvo/protocol/values/json-record';
import { inOnePiece, withSignHeld } from '#/i18n/in-one-piece';
import { tr, trf, trn } from '#/i18n/lookup';

export interface PlanUsage {
  /** "plan" while a daily allowance applies. Otherwise somebody else pays. */
  scope: string;
  /** The share that is used, from 0 to 1. */
  fraction: number | null;
  reached?: boolean;
  resetsAt?: string;
  /** The same as money, where the service tells it. */
  display?: { limit: number; left: number; used: number; currency?: string };
}

/** Null for an answer that says nothing of it. */
export function readPlanUsage(answer: unknown): PlanUsage | null {
  const { scope, fraction, reached, resetsAt, display } = recordOf(answer);
  if (!isText(scope)) return null;
  // An unreadable share becomes null, for which `allowanceView` shows no allowance. `reached`
  // counts only when it is exactly true.
  return {
    scope,
    fraction: numberOf(fraction) ?? null,
    reached: reached === true,
    resetsAt: isText(resetsAt) ? resetsAt : undefined,
    display: readMoney(display),
  };
}

function readMoney(display: unknown): PlanUsage['display'] {
  const { currency, ...amounts } = recordOf(display);
  const [limit, left, used] = [amounts.limit, amounts.left, amounts.used].map(numberOf);
  // All three or none: one unreadable amount drops the money, and the words fall back to
  // percentages.
  if (limit === undefined || left === undefined || used === undefined) return undefined;
  return { limit, left, used, currency: isText(currency) ? currency : undefined };
}

const WARN_AT = 0.85;

/**
 * Null unless a plan's allowance applies and its share is known. Otherwise money is preferred to
 * percentages, and `reached` decides the wording whatever the share.
 */
export function allowanceView(usage: PlanUsage, now: number, locale?: string) {
  const { scope, fraction: given, reached = false, resetsAt, display } = usage;
  if (scope !== 'plan' || given === null) return null;
  // An answer may exceed the whole: 1.2 becomes 1, which leaves 0% and keeps the meter within its
  // track.
  const fraction = Math.min(1, Math.max(0, given));
  // Rounded for the words alone. At 0.846 they say 15% left, while the tone is still "accent", as
  // it goes by the unrounded share.
  const pct = Math.round((1 - fraction) * 100);
  const money = (amount: number) => allowanceMoney(amount, display?.currency ?? 'USD', locale);
  return {
    fraction,
    tone: toneOf(reached, fraction),
    headline: display
      ? reached
        ? trf('All {limit} used for today', { limit: money(display.limit) })
        : trf('{left} of {limit} left', { left: money(display.left), limit: money(display.limit) })
      : reached
        ? trf('Used up for today', {})
        : trf('{pct}% left', { pct }),
    used:
      display && !reached ? trf('{pct}% left · {used} used today', { pct, used: money(display.used) }) : null,
    reset: resetText(resetsAt, now, locale),
  };
}

/**
 * `reached` wins over the share: even at 0.2 the tone is "danger".
 */
function toneOf(reached: boolean, fraction: number): 'danger' | 'warn' | 'accent' {
  if (reached) return 'danger';
  return fraction >= WARN_AT ? 'warn' : 'accent';
}

/**
 * Used only when `Intl` can't format the amount. Any other currency stands before it as given,
 * with a space.
 */
const PREFIXES = new Map([
  ['CAD', 'CA$'],
  ['USD', 'US$'],
]);

export const allowanceMoney = (amount: number, currency: string, locale?: string): string =>
  inOnePiece(withSignHeld(formatted(amount, currency, locale)));

function formatted(amount: number, currency: string, locale?: string): string {
  // `Intl.NumberFormat` throws a RangeError for a malformed currency code, and the code comes from
  // the server. Without the catch, one odd code would break the whole card.
  try {
    return new Intl.NumberFormat(locale, {
      style: 'currency',
      currency,
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
    }).format(amount);
  } catch {
    return (PREFIXES.get(currency) ?? `${currency} `) + amount.toFixed(2);
  }
}

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;

export function resetText(resetsAt: string | null | undefined, now: number, locale?: string): string {
  const at = Date.parse(resetsAt ?? '');
  // A missing time and an unreadable one both end here.
  if (Number.isNaN(at)) return trf('Resets every day at 00:00 UTC', {});
  // In the phone's own time zone, unlike the UTC sentence above.
  const time = new Date(at).toLocaleTimeString(locale, { hour: 'numeric', minute: '2-digit' });
  // A reset that has passed counts as 0 ms away, never as a negative time.
  return trf('Resets at {time} ({relative})', { time, relative: relative(Math.max(0, at - now)) });
}

function relative(ms: number): string {
  // Rounded to the nearest hour, so 90 minutes read as 2 hours.
  if (ms >= HOUR_MS) return trn(Math.round(ms / HOUR_MS), 'one:in {n} hour|other:in {n} hours');
  // Rounded up, so the last 10 seconds still read as 1 minute and 0 is left for the reset itself.
  // 59.5 minutes read as 60 minutes, not as an hour.
  const minutes = Math.ceil(ms / MINUTE_MS);
  return minutes === 0 ? tr('now¦soon') : trn(minutes, 'one:in {n} minute|other:in {n} minutes');
}
