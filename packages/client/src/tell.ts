/**
 * Calls the listeners in the order they came. One that fails doesn't stop the others, and whoever joins or leaves
 * meanwhile changes only the next round.
 */
export function tell<T>(listeners: Iterable<(news: T) => void>, news: T): void {
  for (const listener of [...listeners]) attempt(() => listener(news));
}

/** Runs somebody else's callback. If it fails, that must not stop us. */
export function attempt(callback: () => void): void {
  try {
    callback();
  } catch {
    // For its owner to notice.
  }
}
