// What a payment that is above the user's spending limits says about them.

import type { OverLimit, SpendLimits } from '@ruvo/protocol/payments/payment-limits';
import { shownMoney } from '#/i18n/money';
import { localWords } from './local-words';

/** `total` is the payment's amount in the currency of the limits. Undefined for a kind that this version doesn't know. */
export function overLimitText(
  { kind, currency, perPurchaseMinor, monthlyMinor, monthUsedMinor }: OverLimit,
  total: string,
  locale?: string,
): string | undefined {
  const money = (minor: number) => shownMoney(minor, currency);
  switch (kind) {
    case 'per_purchase':
      return localWords('overLimit.perPurchase', { total, limit: money(perPurchaseMinor) }, locale);
    case 'monthly':
      return localWords(
        'overLimit.monthly',
        { limit: money(monthlyMinor), used: money(monthUsedMinor) },
        locale,
      );
    case 'both':
      return localWords(
        'overLimit.both',
        { per: money(perPurchaseMinor), month: money(monthlyMinor) },
        locale,
      );
    case 'currency':
      return localWords('overLimit.currency', {}, locale);
  }
}

/** What an approval does to the limits. */
export function raiseNoteText(over: OverLimit, raise: SpendLimits, locale?: string): string {
  const { perPurchaseMinor, monthlyMinor, currency } = raise;
  const raisesMonth = monthlyMinor > over.monthlyMinor;
  const raisesPurchase = perPurchaseMinor > over.perPurchaseMinor;
  const raised = !raisesMonth ? 'perPurchase' : raisesPurchase ? 'both' : 'monthly';
  const [per = '', month = ''] = [perPurchaseMinor, monthlyMinor].map((minor) => shownMoney(minor, currency));
  return localWords(`raiseNote.${raised}`, { per, month }, locale);
}
