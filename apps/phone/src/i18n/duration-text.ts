import { formatDuration } from '@ruvo/client/transcript/previews';
import { trf } from './lookup';
import { numberText } from './number-text';

const UNITS: Record<string, string> = { m: '{n}m', s: '{n}s' };

/** How long something took: "0.4s", "12s", "3m 05s". Empty without a time. */
export const durationText = (ms: number | null | undefined): string =>
  formatDuration(ms).replace(/([\d.]+)([ms])/g, (_, n: string, unit: string) =>
    // The nought of "05" stays.
    trf(UNITS[unit] ?? '', { n: n.includes('.') ? numberText(Number(n)) : n }),
  );
