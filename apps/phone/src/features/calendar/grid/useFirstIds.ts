import { useMemo } from 'react';
import { useTime } from '#/features/time/time-store';

/** The ids that events had before the server gave them theirs. By them, a finger keeps hold of an event that is being saved. */
export function useFirstIds(): ReadonlyMap<string, string> {
  const renamed = useTime((state) => state.renamed);
  return useMemo(() => new Map([...renamed].map(([first, now]) => [now, first])), [renamed]);
}
