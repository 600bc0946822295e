// Whether a chat is at work. A switch between light and dark, which rebuilds every screen, waits until none is.

const holds = new Set<symbol>();

/** Returns a function that ends it. */
export function beginBusy(): () => void {
  const hold = Symbol();
  holds.add(hold);
  return () => void holds.delete(hold);
}

export const isBusy = () => holds.size > 0;
