// How a chart writes its numbers.

export type NumberFormat = (value: number) => string;

interface NumberFormats {
  full: NumberFormat;
  /** For large numbers where there is little room. */
  compact: NumberFormat;
}

const SUFFIXES: [number, string][] = [
  [1e12, 'T'],
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'k'],
];

const PROBE = 1_234_567;

/** A phone's engine may lack some of these formats, or take their options and ignore them. */
function intlFormat(locale: string, options: Intl.NumberFormatOptions): NumberFormat | null {
  try {
    const format = new Intl.NumberFormat(locale, options);
    format.format(PROBE);
    return (value) => format.format(value);
  } catch {
    return null;
  }
}

const rounded =
  (digits: number): NumberFormat =>
  (value) =>
    String(Math.round(value * 10 ** digits) / 10 ** digits);

/** Smaller numbers would be written as 0. */
const LEAST = 0.005;

function fullFormat(locale: string): NumberFormat {
  const usual = intlFormat(locale, { maximumFractionDigits: 2 }) ?? rounded(2);
  const small =
    intlFormat(locale, { maximumSignificantDigits: 2 }) ?? ((value) => String(Number(value.toPrecision(2))));
  return (value) => (value !== 0 && Math.abs(value) < LEAST ? small(value) : usual(value));
}

export function chartNumberFormat(locale: string): NumberFormats {
  const full = fullFormat(locale);
  const compact = intlFormat(locale, { notation: 'compact', maximumFractionDigits: 1 });
  if (compact && compact(PROBE).length < full(PROBE).length) return { full, compact };
  const short = intlFormat(locale, { maximumFractionDigits: 1 }) ?? rounded(1);
  return {
    full,
    compact(value) {
      const [unit, suffix] = SUFFIXES.find(([size]) => Math.abs(value) >= size) ?? [];
      return unit ? short(value / unit) + suffix : full(value);
    },
  };
}

/** The first of these formats that tells the values apart, or one that keeps every digit: 2015 and 2020 are both "2K". */
export const tellingFormat = (values: readonly number[], ...formats: NumberFormat[]): NumberFormat =>
  formats.find((format) => new Set(values.map(format)).size === values.length) ?? String;

/** Writes a unit with each number: "$5", "5 kg", "5%". */
export function chartUnitFormat(unit: string | undefined, format: NumberFormat): NumberFormat {
  const text = unit?.trim();
  if (!text) return format;
  if (/^[$€£¥₹]/.test(text)) {
    return (value) => `${value < 0 ? '-' : ''}${text[0]}${format(Math.abs(value))}${text.slice(1)}`;
  }
  const gap = /^\p{L}/u.test(text) ? ' ' : '';
  return (value) => `${format(value)}${gap}${text}`;
}
