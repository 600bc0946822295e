import { useRef, useState } from 'react';
import { failureText } from '#/state/connection/friendly';
import type { Tell } from '#/state/connection/sure';

/** What a card is doing, one thing at a time, and why the last one failed. */
export function useDoing<What extends string>() {
  const [doing, setDoing] = useState<What | null>(null);
  const [error, setError] = useState<string | null>(null);
  /** A second press may come before the screen shows the first. */
  const isBusy = useRef(false);

  /**
   * Tells whether it worked. `why` puts a failure into words, or says what failed where nobody wrote why. What the work
   * tells meanwhile stands in its place.
   */
  async function run(
    what: What,
    work: (tell: Tell) => Promise<unknown>,
    why?: string | ((failure: unknown) => string | null),
  ): Promise<boolean> {
    if (isBusy.current) return false;
    isBusy.current = true;
    setDoing(what);
    setError(null);
    try {
      await work(setError);
      setError(null);
      return true;
    } catch (failure) {
      setError(typeof why === 'function' ? why(failure) : failureText(failure, why));
      return false;
    } finally {
      isBusy.current = false;
      setDoing(null);
    }
  }
  return { doing, error, setError, run };
}
