// Amounts travel as whole minor units, such as cents, and are never rounded on their way.

/** How many decimals a currency's minor units make, where that isn't two. */
const EXPONENTS = new Map<string, 0 | 3>([
  ...'BIF CLP DJF GNF JPY KMF KRW MGA PYG RWF UGX VND VUV XAF XOF XPF'
    .split(' ')
    .map((code) => [code, 0] as const),
  ...'BHD JOD KWD OMR TND'.split(' ').map((code) => [code, 3] as const),
]);

export const currencyExponent = (currency: string) => EXPONENTS.get(currency.toUpperCase()) ?? 2;

/** Fails for what is no amount, or has more decimals than the currency. */
export function toMinor(amount: number | string, currency: string): number {
  const exponent = currencyExponent(currency);
  const text = typeof amount === 'number' ? plainText(amount, exponent) : amount.trim();
  const [, whole, decimals = ''] = /^(\d{1,12})(?:\.(\d+))?$/.exec(text) ?? [];
  if (!whole) throw new Error(`Invalid amount: ${amount}`);
  const fraction = withoutEndZeros(decimals);
  if (fraction.length > exponent) {
    throw new Error(`${currency.toUpperCase()} allows at most ${exponent} decimals`);
  }
  return Number(whole + fraction.padEnd(exponent, '0'));
}

/** With all of the number's decimals, so that none gets lost unseen. */
function plainText(amount: number, exponent: number): string {
  const shortest = String(amount);
  const decimals = shortest.includes('e-') ? 20 : (shortest.split('.')[1]?.length ?? 0);
  return amount.toFixed(Math.max(exponent, decimals));
}

function withoutEndZeros(digits: string): string {
  let end = digits.length;
  while (digits[end - 1] === '0') end--;
  return digits.slice(0, end);
}

/** For limits that people have set: never fails, and drops what the currency can't express. */
export function limitMinor(amount: number, currency: string): number {
  try {
    return toMinor(String(amount), currency);
  } catch {
    const minor = Math.floor(amount * 10 ** currencyExponent(currency) + 0.000001);
    return Number.isFinite(minor) && minor > 0 ? minor : 0;
  }
}

/** Such as "12.50". */
export function fromMinor(minor: number, currency: string): string {
  const exponent = currencyExponent(currency);
  if (exponent === 0) return String(minor);
  const digits = String(Math.abs(minor)).padStart(exponent + 1, '0');
  return `${minor < 0 ? '-' : ''}${digits.slice(0, -exponent)}.${digits.slice(-exponent)}`;
}

/** Such as "US$12.50". Payments write money like this whatever the phone's language. */
export function formatMoney(minor: number, currency: string, locale = 'en-CA'): string {
  const code = currency.toUpperCase();
  const exponent = currencyExponent(code);
  try {
    return new Intl.NumberFormat(locale, {
      style: 'currency',
      currency: code,
      minimumFractionDigits: exponent,
      maximumFractionDigits: exponent,
    }).format(minor / 10 ** exponent);
  } catch {
    return `${fromMinor(minor, code)} ${code}`;
  }
}
