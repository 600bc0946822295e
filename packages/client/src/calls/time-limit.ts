import type { Clock } from '../clock';

/** Ends what takes longer, which then fails as a lost connection does. */
export function withTimeLimit<T>(
  clock: Clock,
  ms: number,
  run: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const limit = new AbortController();
  return new Promise((resolve, reject) => {
    const cancel = clock.after(ms, () => {
      reject(new TypeError('The server did not answer in time.'));
      limit.abort();
    });
    run(limit.signal).then(resolve, reject).finally(cancel);
  });
}
