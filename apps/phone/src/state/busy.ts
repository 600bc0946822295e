// Counts the chat work in progress: a switch between light and dark rebuilds every screen and waits for it.

const holds = new Set<symbol>();

/** Returns what ends the hold. */
export function beginBusy(): () => void {
  const hold = Symbol();
  holds.add(hold);
  return () => void holds.delete(hold);
}

export const isBusy = () => holds.size > 0;
