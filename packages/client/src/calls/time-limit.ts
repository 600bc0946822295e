// How long calls may be silent, in milliseconds.

import type { Clock } from '../clock';

export const CALL_LIMIT_MS = 20_000;
/** The user's instance has more to do than the account service. */
export const INSTANCE_LIMIT_MS = 30_000;
/** The service asks others first: a bank, a shop, a computer. */
export const OUTSIDE_LIMIT_MS = 45_000;
/** Something has to be read, understood or written first. */
export const THINKING_LIMIT_MS = 60_000;
/** An assistant that sleeps answers only once it is awake. */
export const WAKING_LIMIT_MS = 90_000;

/** A connection that carries less in a millisecond is of no use. */
export const LEAST_BYTES = 8;

/** Nobody tells how much of a body has been sent, so a large one may take longer. */
export function sendingMs(body: BodyInit | null | undefined): number {
  if (body instanceof Blob) return body.size / LEAST_BYTES;
  if (typeof body === 'string') return body.length / LEAST_BYTES;
  return (body instanceof ArrayBuffer || ArrayBuffer.isView(body) ? body.byteLength : 0) / LEAST_BYTES;
}

/**
 * Ends what takes longer, which then fails as a lost connection does. What `run` is given also aborts with `signal`; `goOn`
 * begins the time anew.
 */
export function withTimeLimit<T>(
  clock: Clock,
  ms: number,
  run: (signal: AbortSignal, goOn: () => void) => Promise<T>,
  signal?: AbortSignal | null,
): Promise<T> {
  const limit = new AbortController();
  const abort = () => limit.abort();
  if (signal?.aborted) abort();
  signal?.addEventListener('abort', abort);
  return new Promise((resolve, reject) => {
    const begin = () =>
      clock.after(ms, () => {
        reject(new TypeError('The server did not answer in time.'));
        abort();
      });
    let cancel = begin();
    let isOver = false;
    const goOn = () => {
      if (isOver) return;
      cancel();
      cancel = begin();
    };
    run(limit.signal, goOn)
      .then(resolve, reject)
      .finally(() => {
        isOver = true;
        cancel();
        signal?.removeEventListener('abort', abort);
      });
  });
}
