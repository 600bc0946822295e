import { useCallback, useEffect, useState } from 'react';
import { easeLayout } from '#/design/motion/ease-layout';
import { clock } from '#/platform/clock';

const LINGER_MS = 2000;

/**
 * What is ticked stays where it is, to be seen there and perhaps unticked again, and leaves together with what is ticked
 * meanwhile: whoever works down a list finds the next one in its place.
 */
export function useLingering() {
  const [ids, setIds] = useState<readonly string[]>([]);
  useEffect(() => {
    if (ids.length === 0) return;
    return clock.after(LINGER_MS, () => {
      easeLayout();
      setIds([]);
    });
  }, [ids]);
  const isLingering = useCallback((id: string) => ids.includes(id), [ids]);
  const linger = useCallback((id: string) => setIds((ids) => [...ids, id]), []);
  return { isLingering, linger };
}
