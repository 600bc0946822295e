import { useCard } from '#/features/live-cards/card/card-scope';

/** How many items of a long list a card shows until somebody opens it. */
export const COMPACT_ITEMS = 4;

/** The same for commits, the newest of which are shown. */
export const COMPACT_COMMITS = COMPACT_ITEMS + 2;

/** The items to show, and how many are left out. It never leaves out a single one. */
export function clampItems<T>(items: readonly T[], compact: boolean): { shown: readonly T[]; rest: number } {
  if (!compact || items.length <= COMPACT_ITEMS + 1) return { shown: items, rest: 0 };
  return { shown: items.slice(0, COMPACT_ITEMS), rest: items.length - COMPACT_ITEMS };
}

export const useClamped = <T>(items: readonly T[]) => clampItems(items, useCard().compact);
