import type { MemoryHit } from '@ruvo/protocol/memory/memory-records';
import { useEffect, useState } from 'react';
import { whenAwake } from '#/features/memory/when-awake';
import { clock } from '#/platform/clock';
import { errorText } from '#/state/connection/error-text';
import { ostrel } from '#/state/connection/ostrel';

const WAIT_MS = 300;

interface Found {
  hits: MemoryHit[];
  searching: boolean;
  error: string | null;
}

const NOTHING: Found = { hits: [], searching: false, error: null };

/** What was found for the text, or null while there is nothing to show. Earlier finds stay until others come. */
export function useMemorySearch(text: string) {
  const query = text.trim();
  const [found, setFound] = useState<Found | null>(null);
  const [tries, setTries] = useState(0);
  if (!query && found) setFound(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another try is a reason to search.
  useEffect(() => {
    if (!query) return;
    let isOver = false;
    const cancel = clock.after(WAIT_MS, async () => {
      setFound((before) => ({ ...(before ?? NOTHING), searching: true, error: null }));
      const next = await whenAwake(() => ostrel.memorySearch(query)).then(
        ({ results }) => ({ ...NOTHING, hits: results }),
        (error) => ({ ...NOTHING, error: errorText(error) }),
      );
      if (!isOver) setFound(next);
    });
    return () => {
      isOver = true;
      cancel();
    };
  }, [query, tries]);

  return { found, again: () => setTries(tries + 1) };
}
