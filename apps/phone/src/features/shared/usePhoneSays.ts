import { useCallback, useEffect, useState } from 'react';
import { onForegroundChange } from '#/platform/foreground';

/**
 * What the phone says to `ask`, which stays the same function; `before` until it has. It is asked again by `look`, and as the app
 * comes back to the front: its owner may have been in the phone's settings.
 */
export function usePhoneSays<T>(ask: () => Promise<T>, before: T) {
  const [said, setSaid] = useState(before);
  const look = useCallback(() => void ask().then(setSaid, () => {}), [ask]);
  useEffect(() => {
    look();
    return onForegroundChange((inFront) => inFront && look());
  }, [look]);
  return { said, look };
}
