// The money that an action moves, as the organization's screens write it.

import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { currencyExponent, formatMoney, toMinor } from '@ruvo/protocol/payments/money';
import { printed, recordOf, textOf } from '@ruvo/protocol/values/json-record';

interface Amount {
  minor: number;
  currency: string;
}

const MINOR_KEYS = ['amountMinor', 'amount_minor', 'amount_cents'];
const MAJOR_KEYS = ['amount', 'total'];

type Asked = Pick<WorkApproval, 'argsPreview' | 'amountMinor' | 'currency'>;

/** The one that the request names, or an empty text. */
const namedCurrency = ({ currency, argsPreview }: Asked) =>
  textOf(currency ?? recordOf(argsPreview).currency).toUpperCase();

/** The amount as the action writes it, be it in words or other digits: the first of the members that isn't zero. */
const written = (preview: Record<string, unknown>) =>
  MAJOR_KEYS.map((key) => printed(preview[key]).trim()).find((text) => /[^0.,\s]/.test(text));

const minorIn = (preview: Record<string, unknown>) =>
  MINOR_KEYS.map((key) => preview[key]).find((value) => typeof value === 'number');

/** Null when the action names none, or names it in a way that could be read as another amount. */
export function approvalAmount(approval: Asked): Amount | null {
  const currency = namedCurrency(approval) || 'USD';
  if (typeof approval.amountMinor === 'number') return { minor: approval.amountMinor, currency };
  const preview = recordOf(approval.argsPreview);
  const text = written(preview);
  const plain = plainAmount(text ?? '', currency);
  const minor = minorIn(preview) ?? plain;
  // Nobody knows which of two the action goes by.
  return minor === null || (text && plain !== minor) ? null : { minor, currency };
}

/** The amount for people: the action's own words when only they are certain. */
export function amountText(approval: Asked, money = formatMoney): string | null {
  const amount = approvalAmount(approval);
  const preview = recordOf(approval.argsPreview);
  const text = written(preview);
  const currency = namedCurrency(approval);
  const isInMinor = typeof approval.amountMinor === 'number' || minorIn(preview) !== undefined;
  // A bare number stays one: nobody has said in which money it is.
  if (amount && (currency || isInMinor)) return money(amount.minor, amount.currency);
  if (!text || !/^[^[{]*\p{Nd}/u.test(text) || isInMinor) return null;
  return text.toUpperCase().includes(currency) ? text : `${text} ${currency}`;
}

/** "1,250.50" is plainly one number. "1.234,56", "1,5", "1.250" and "€40" of a payment in dollars are not. */
function plainAmount(text: string, currency: string): number | null {
  const [, symbol, whole = '', decimals = ''] =
    /^(\$?)(\d{1,3}(?:,\d{3})+|\d+)(?:\.(\d+))?$/.exec(text) ?? [];
  if (!whole || (symbol && currency !== 'USD') || decimals.length > currencyExponent(currency)) return null;
  try {
    return toMinor(`${whole.replaceAll(',', '')}.${decimals || 0}`, currency);
  } catch {
    return null;
  }
}
