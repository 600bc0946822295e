import { useState } from 'react';
import { failureText } from '#/state/connection/friendly';

/** Hands something in that the server may refuse, and says why it did. */
export function useSending() {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string>();

  const send = async (work: () => Promise<unknown>) => {
    setBusy(true);
    setError(undefined);
    await work().catch((failure) => setError(failureText(failure)));
    setBusy(false);
  };
  return { busy, error, send };
}
