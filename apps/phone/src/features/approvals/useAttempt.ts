import { useEffect, useState } from 'react';

/** Counts the answers after which the same question stood there again. A hold approves once, so each of them needs another. */
export function useAttempt(isSending: boolean): number {
  const [attempt, setAttempt] = useState(0);
  useEffect(() => (isSending ? () => setAttempt((count) => count + 1) : undefined), [isSending]);
  return attempt;
}
