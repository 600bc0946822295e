import { useCallback, useLayoutEffect, useState } from 'react';
import { clock } from '#/platform/clock';
import type { Press } from './AnswerRow';
import { Still } from './still';
import { tellTooSoon } from './tell-too-soon';

/**
 * For buttons that stay where they are while `what` they act on changes, or rows that move up: who presses twice means the
 * first press. For half a second after it comes or changes, presses do nothing.
 */
export function useSeen(what: string | number | boolean): Press {
  const [still] = useState(() => new Still(clock));
  // biome-ignore lint/correctness/useExhaustiveDependencies: it begins anew with whatever is shown.
  useLayoutEffect(() => still.come(), [still, what]);
  return useCallback(
    (act) => {
      if (still.isThere()) act();
      else tellTooSoon();
    },
    [still],
  );
}
