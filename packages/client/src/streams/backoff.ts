import { TOKEN_RENEW_MIN_MS } from '../constants';

/**
 * The wait before the next attempt. It doubles with every failure up to a limit. Chance adds or takes up to a
 * quarter, so that not all devices return at once.
 */
export const streamBackoff = (failures: number, minMs: number, maxMs: number, random = Math.random) =>
  Math.min(maxMs, minMs * 2 ** Math.min(Math.max(0, failures), 16)) * (0.75 + random() * 0.5);

/** The wait before the nth retry of a token renewal, counted from 1. */
export const renewRetryMs = (attempt: number, random?: () => number) =>
  streamBackoff(attempt - 1, TOKEN_RENEW_MIN_MS, 60_000, random);
