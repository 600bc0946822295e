import type { Turn } from '@ruvo/client/transcript/turns';
import { useState } from 'react';

/**
 * The turns as a list gets them while it opens: they may come and go, but none of them grows. A phone's list stays hidden until it
 * has reached its end, and doesn't follow one that moves meanwhile.
 */
export function useStillUntilReady(turns: Turn[]) {
  const [isReady, setReady] = useState(false);
  const [still, keep] = useState(turns);
  const areThere = still.length === turns.length && still.at(-1)?.id === turns.at(-1)?.id;
  if (!isReady && !areThere) keep(turns);
  return { data: isReady ? turns : still, onReady: () => setReady(true) };
}
