import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useLast } from '#/design/overlays/useLast';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { recordLoad } from '#/state/record-load';

const WAIT_MS = 300;
const NOTHING = { results: [] };

/**
 * What was found for the text, or null while there is nothing to show. Earlier finds stay until others come. With other
 * `news`, there may be more to find.
 */
export function useMemorySearch(text: string, news: unknown) {
  const query = text.trim();
  const search = useMemo(() => recordLoad(() => ostrel.memorySearch(query)), [query]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: news is a reason to search
  useEffect(() => {
    if (!query) return;
    const cancel = clock.after(WAIT_MS, () => search.reload(true));
    return () => {
      cancel();
      search.end();
    };
  }, [query, search, news]);
  const { data, error, loading } = useStore(search.state);
  const last = useLast(query ? data : NOTHING);
  const { results } = data ?? (error ? NOTHING : (last ?? NOTHING));
  return query ? { hits: results, error, searching: loading, again: () => search.reload() } : null;
}
