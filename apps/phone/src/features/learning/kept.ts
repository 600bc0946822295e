// What learning keeps for the account, by some key. Its parts come late into browsers, so the start knows only this list.

const all: Map<string, unknown>[] = [];

/** Emptied by a sign-out. */
export function keptMap<Kept>(): Map<string, Kept> {
  const map = new Map<string, Kept>();
  all.push(map);
  return map;
}

export function forgetKept() {
  for (const map of all) map.clear();
}
