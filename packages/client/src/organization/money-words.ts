// The money that an action moves, as the organization's screens write it.

import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { currencyExponent, fromMinor, toMinor } from '@ruvo/protocol/payments/money';
import { recordOf } from '@ruvo/protocol/values/json-record';

export interface Amount {
  minor: number;
  currency: string;
}

const MINOR_KEYS = ['amountMinor', 'amount_minor', 'amount_cents'];
const MAJOR_KEYS = ['amount', 'total'];

/** Such as "$500" or "$12.50". */
export function money(minor: number, currency = 'USD'): string {
  const code = currency.toUpperCase();
  const exponent = currencyExponent(code);
  const digits = minor % 10 ** exponent === 0 ? 0 : exponent;
  try {
    return new Intl.NumberFormat('en-US', {
      style: 'currency',
      currency: code,
      minimumFractionDigits: digits,
      maximumFractionDigits: digits,
    }).format(minor / 10 ** exponent);
  } catch {
    return `${fromMinor(minor, code)} ${code}`;
  }
}

type Asked = Pick<WorkApproval, 'argsPreview' | 'amountMinor' | 'currency'>;

function currencyOf({ currency, argsPreview }: Asked): string {
  const named = currency ?? recordOf(argsPreview).currency;
  return (typeof named === 'string' && named ? named : 'USD').toUpperCase();
}

/** The first of the members that a number or a text stands under. */
const given = (preview: Record<string, unknown>, keys: string[]) =>
  keys
    .map((key) => preview[key])
    .find((value) => typeof value === 'number' || (typeof value === 'string' && value));

/** Null when the action names none, or names it in a way that could be read as another amount. */
export function approvalAmount(approval: Asked): Amount | null {
  const currency = currencyOf(approval);
  if (typeof approval.amountMinor === 'number') return { minor: approval.amountMinor, currency };
  const preview = recordOf(approval.argsPreview);
  const minor = MINOR_KEYS.map((key) => preview[key]).find((value) => typeof value === 'number');
  if (minor !== undefined) return { minor, currency };
  const major = given(preview, MAJOR_KEYS);
  const plain = major === undefined ? null : plainAmount(major, currency);
  return plain ? { minor: plain, currency } : null;
}

/** The amount for people: the action's own words when only they are certain. */
export function amountText(approval: Asked): string | null {
  const amount = approvalAmount(approval);
  if (amount) return money(amount.minor, amount.currency);
  const written = given(recordOf(approval.argsPreview), MAJOR_KEYS);
  const text = written === undefined ? '' : String(written).trim();
  return /[1-9]/.test(text) ? text : null;
}

/** "1,250.50" is plainly one number. "1.234,56", "1,5" and "€40" of a payment in dollars are not. */
function plainAmount(value: unknown, currency: string): number | null {
  const text = String(value).trim();
  const [, symbol, digits] = /^(\$?)(\d{1,3}(?:,\d{3})+(?:\.\d+)?|\d+(?:\.\d+)?)$/.exec(text) ?? [];
  if (!digits || (symbol && currency !== 'USD')) return null;
  try {
    return toMinor(digits.replaceAll(',', ''), currency);
  } catch {
    return null;
  }
}
