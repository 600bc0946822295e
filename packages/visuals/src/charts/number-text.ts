// Numbers that an assistant wrote as text: "1,000", "-$5", "45%".

const SPACES_AND_COMMAS = /[\s,]/g;
const CURRENCY = /^([+-]?)[$€£¥₹]/;
const DECIMAL = /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:[eE][+-]?\d+)?$/;

/** Set when a text was read as a number. */
export interface TextFlag {
  text: boolean;
}

/** A number, null for a gap that was meant, or undefined for what is no number. */
export function parseNumber(value: unknown, flag: TextFlag): number | null | undefined {
  if (value === null) return null;
  if (typeof value === 'number') return Number.isFinite(value) ? value : undefined;
  if (typeof value !== 'string') return undefined;
  const digits = value.replace(SPACES_AND_COMMAS, '').replace(CURRENCY, '$1').replace(/%$/, '');
  const number = DECIMAL.test(digits) ? Number(digits) : Number.NaN;
  if (!Number.isFinite(number)) return undefined;
  flag.text = true;
  return number;
}

export const readsAsNumber = (value: string) => typeof parseNumber(value, { text: false }) === 'number';
