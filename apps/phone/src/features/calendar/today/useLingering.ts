import { useCallback, useState } from 'react';
import { easeLayout } from '#/design/motion/ease-layout';
import { clock } from '#/platform/clock';

const LINGER_MS = 700;

/** A todo that is checked stays where it is for a moment, to be seen there and perhaps unchecked again. */
export function useLingering() {
  const [ids, setIds] = useState<readonly string[]>([]);
  const isLingering = useCallback((id: string) => ids.includes(id), [ids]);
  const linger = useCallback((id: string) => {
    setIds((ids) => [...ids, id]);
    clock.after(LINGER_MS, () => {
      easeLayout();
      setIds(([_first, ...others]) => others);
    });
  }, []);
  return { isLingering, linger };
}
