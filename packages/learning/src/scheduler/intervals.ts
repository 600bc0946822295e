import { seededRandom as randomNumbers } from '@ruvo/protocol/values/seeded-random';

export const MINUTE_MS = 60_000;
export const DAY_MS = 86_400_000;

/** Which part of an interval may vary, by how many of its days lie between these. */
const RANGES = [
  [2.5, 7, 0.15],
  [7, 20, 0.1],
  [20, Number.POSITIVE_INFINITY, 0.05],
] as const;

/** Between which whole days an interval may lie, so that cards learned together don't all come back together. */
export function fuzzRange(days: number, most = 36_500): [low: number, high: number] {
  const delta = RANGES.reduce(
    (sum, [from, to, factor]) => sum + factor * Math.max(0, Math.min(days, to) - from),
    1,
  );
  const high = Math.min(Math.round(days + delta), most);
  return [Math.min(high, Math.max(2, Math.round(days - delta))), high];
}

export function fuzzed(days: number, chance: number, most: number): number {
  if (days < 2.5) return days;
  const [low, high] = fuzzRange(days, most);
  return Math.min(Math.floor(chance * (high - low + 1) + low), most);
}

/** Always the same number from 0 up to 1 for the same text. */
export function seededRandom(text: string): number {
  let hash = 2_166_136_261;
  for (let index = 0; index < text.length; index++) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 16_777_619);
  }
  return randomNumbers(hash)();
}

/** Such as "10m", "3d" or "1.5y". */
export function formatInterval(ms: number): string {
  const minutes = ms / MINUTE_MS;
  const hours = minutes / 60;
  const days = ms / DAY_MS;
  if (minutes < 1) return '<1m';
  if (minutes < 59.5) return `${Math.round(minutes)}m`;
  if (hours < 23.5) return `${Math.round(hours)}h`;
  if (days < 29.5) return `${Math.round(days)}d`;
  if (days < 365) return `${Math.max(1, Math.round(days / 30))}mo`;
  return `${Math.round((days / 365) * 10) / 10}y`;
}
