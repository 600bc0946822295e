import type { Clock } from './clock';

/** Ends what takes longer, which then fails as a lost connection does. */
export async function withTimeLimit<T>(
  clock: Clock,
  ms: number,
  run: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const limit = new AbortController();
  const cancel = clock.after(ms, () => limit.abort());
  try {
    return await run(limit.signal);
  } catch (error) {
    throw limit.signal.aborted ? new TypeError('The server did not answer in time.') : error;
  } finally {
    cancel();
  }
}
