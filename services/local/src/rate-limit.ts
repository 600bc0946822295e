/*
 * Keeps the times of each key's recent tries in memory and throws a 429 `Refusal` once there are
 * too many, until enough of them are a minute old or the key is forgotten.
 */
import { Refusal } from './refusal';

const MINUTE_MS = 60_000;

/** Refuses what is tried more than `most` times within a minute for the same key. */
export class RateLimit {
  readonly #tries = new Map<string, number[]>();

  constructor(private readonly most: number) {}

  count(key: string) {
    const now = Date.now();
    const recent = (this.#tries.get(key) ?? []).filter((time) => time > now - MINUTE_MS);
    const [oldest = now] = recent;
    if (recent.length >= this.most) {
      // Refused tries aren't stored, so they don't lengthen the wait. If the oldest was 45.5
      // seconds ago, 14.5 remain and 15 are reported.
      const retryAfterSec = Math.ceil((oldest + MINUTE_MS - now) / 1000);
      const message = `Too many tries. Try again in ${retryAfterSec} seconds.`;
      throw new Refusal(429, 'rate_limited', message, {
        retryAfterS: retryAfterSec,
        details: { retryAfterSec },
      });
    }
    this.#tries.set(key, [...recent, now]);
  }

  forget(key: string) {
    this.#tries.delete(key);
  }
}
