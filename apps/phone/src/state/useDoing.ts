import { useState } from 'react';
import { failureText } from '#/state/connection/friendly';

/** What a card is doing, one thing at a time, and why the last one failed. */
export function useDoing<What extends string>() {
  const [doing, setDoing] = useState<What | null>(null);
  const [error, setError] = useState<string | null>(null);

  /** `otherwise` says what failed where nobody wrote why. */
  async function run(what: What, work: () => Promise<unknown>, otherwise: string) {
    setDoing(what);
    setError(null);
    await work().catch((failure) => setError(failureText(failure, otherwise)));
    setDoing(null);
  }
  return { doing, error, setError, run };
}
