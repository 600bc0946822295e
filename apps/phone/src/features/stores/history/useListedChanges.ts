import { useState } from 'react';
import { useChanges } from '#/features/stores/stores-state';

/**
 * The newest changes of a store. While somebody looks at putting one back, newer ones wait, so that it stays in its place.
 * Afterwards it stays listed, with what came of it.
 */
export function useListedChanges(storeId: string, most = Number.POSITIVE_INFINITY) {
  /** By change that was looked at: the newest one of all at that time, or no limit once that is over. */
  const [limits, setLimits] = useState<ReadonlyMap<string, number>>(new Map());
  const limit = Math.min(...limits.values());
  const listed = useChanges(storeId).filter(({ seq }) => seq <= limit);
  const newest = listed[0]?.seq ?? 0;
  return {
    changes: listed.filter(({ id }, index) => index < most || limits.has(id)),
    hold: (id: string, isHeld: boolean) =>
      setLimits((all) => new Map(all).set(id, isHeld ? newest : Number.POSITIVE_INFINITY)),
  };
}
