/** One measurement of `npm run bench`: `run` may take at most `limit` times as long as `baseline`. */
export interface Bench {
  name: string;
  limit: number;
  baseline: () => unknown;
  run: () => unknown;
  /** Puts back what both have changed. It runs before each round, off the clock. */
  reset?: () => unknown;
}
