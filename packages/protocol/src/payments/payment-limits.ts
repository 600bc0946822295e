import { currencyExponent } from './money';

/** The highest spending limit that anybody may set, in whole units of the currency. */
export const SPEND_LIMIT_MAX = 1_000_000;

/** The limits that an approval raises the user's to. */
export interface SpendLimits {
  perPurchaseMinor: number;
  monthlyMinor: number;
  currency: string;
}

/** How a payment breaks the user's spending limits. */
export interface OverLimit {
  /** "currency": the limits count in another one. */
  kind: 'per_purchase' | 'monthly' | 'both' | 'currency';
  currency: string;
  perPurchaseMinor: number;
  monthlyMinor: number;
  monthUsedMinor: number;
  /** Limits that would allow it. Null when none can. */
  raiseTo: Omit<SpendLimits, 'currency'> | null;
}

/** Null when the payment fits. */
export function limitState(
  amountMinor: number,
  currency: string,
  limits: { perMinor: number; monthlyMinor: number; currency: string },
  monthUsedMinor: number,
  ceilingMinor: number,
): OverLimit | null {
  const { perMinor, monthlyMinor } = limits;
  const code = currency.toUpperCase();
  const state = { currency: code, perPurchaseMinor: perMinor, monthlyMinor, monthUsedMinor };
  if (limits.currency.toUpperCase() !== code) return { ...state, kind: 'currency', raiseTo: null };

  const monthMinor = monthUsedMinor + amountMinor;
  const isOverPurchase = amountMinor > perMinor;
  const isOverMonth = monthMinor > monthlyMinor;
  if (!isOverPurchase && !isOverMonth) return null;

  // People think of limits with two decimals at most.
  const step = 10 ** Math.max(0, currencyExponent(code) - 2);
  const roundUp = (minor: number) => Math.ceil(minor / step) * step;
  const newPurchase = roundUp(Math.max(perMinor, amountMinor));
  const newMonthly = roundUp(Math.max(monthlyMinor, monthMinor, newPurchase));
  const isAllowed = Math.max(newPurchase, newMonthly) <= ceilingMinor;
  return {
    ...state,
    kind: isOverPurchase && isOverMonth ? 'both' : isOverPurchase ? 'per_purchase' : 'monthly',
    raiseTo: isAllowed ? { perPurchaseMinor: newPurchase, monthlyMinor: newMonthly } : null,
  };
}
