import { formatDuration } from '@ruvo/client/transcript/previews';
import { inOwnDigits } from './digits';
import { trf } from './lookup';
import { numberText } from './number-text';

const UNITS: Record<string, string> = {
  s: '{n}s',
  m: '{n}m',
  h: '{n}h',
  d: '{n}d',
  mo: '{n}mo',
  y: '{n}y',
};

/** "3m 05s" or "<10m", with the units of the reader's language. */
export const withUnits = (time: string): string =>
  time.replace(/([\d.]+)([a-z]+)/g, (_, n: string, unit: string) =>
    // The nought of "05" stays.
    trf(UNITS[unit] ?? '', { n: n.includes('.') ? numberText(Number(n)) : inOwnDigits(n) }),
  );

/** How long something took: "0.4s", "12s", "3m 05s". Empty without a time. */
export const durationText = (ms: number | null | undefined): string => withUnits(formatDuration(ms));
