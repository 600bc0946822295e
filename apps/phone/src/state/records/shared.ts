import { createTurns } from '@ruvo/client/in-turn';

/** One answer serves all who want it before it is asked for. An earlier one may be older than what they look for. */
export function shared<T>(ask: () => Promise<T>): () => Promise<T> {
  const inTurn = createTurns();
  let next: Promise<T> | null = null;
  return () => {
    next ??= inTurn(() => {
      next = null;
      return ask();
    });
    return next;
  };
}
