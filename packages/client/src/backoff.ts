import { TOKEN_RENEW_MIN_MS } from './constants';

/** Doubles with every failure up to a limit, give or take a quarter, so that devices don't return all at once. */
export const streamBackoff = (failures: number, minMs: number, maxMs: number, random = Math.random) =>
  Math.min(maxMs, minMs * 2 ** Math.min(Math.max(0, failures), 16)) * (0.75 + random() * 0.5);

/** The wait before the nth retry of a token renewal, counted from 1. */
export const renewRetryMs = (attempt: number, random?: () => number) =>
  streamBackoff(attempt - 1, TOKEN_RENEW_MIN_MS, 60_000, random);
