/**
 * Calls the listeners in the order they came. One that fails doesn't stop the others, and whoever joins or leaves
 * meanwhile changes only the next round.
 */
export function tell<T>(listeners: Iterable<(news: T) => void>, news: T): void {
  for (const listener of [...listeners]) attempt(() => listener(news));
}

/** Runs a callback of somebody else's, whose failure is not ours. */
export function attempt(callback: () => void): void {
  try {
    callback();
  } catch {
    // Its owner's to notice.
  }
}
