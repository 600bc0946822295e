import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';

/** How full a meter is, from 0 to 1, and what stands beside it. */
export function meterReading({ value, max: most = 0, display }: NodeOf<'meter'>) {
  const max = most > 0 ? most : 100;
  const share = Math.min(1, Math.max(0, value / max));
  return { max, share, shown: display || `${Math.round(100 * share)}%` };
}
