import type { Clock } from '../clock';

/** Ends what takes longer, which then fails as a lost connection does. What `run` is given also aborts with `signal`. */
export function withTimeLimit<T>(
  clock: Clock,
  ms: number,
  run: (signal: AbortSignal) => Promise<T>,
  signal?: AbortSignal,
): Promise<T> {
  const limit = new AbortController();
  const abort = () => limit.abort();
  if (signal?.aborted) abort();
  signal?.addEventListener('abort', abort);
  return new Promise((resolve, reject) => {
    const cancel = clock.after(ms, () => {
      reject(new TypeError('The server did not answer in time.'));
      abort();
    });
    run(limit.signal)
      .then(resolve, reject)
      .finally(() => {
        cancel();
        signal?.removeEventListener('abort', abort);
      });
  });
}
