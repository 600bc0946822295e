// Whether the screen shows what nobody else may see, such as a form for secrets or a code that links an account. No picture
// may be taken of it then, not even by the phone itself.

import { useEffect } from 'react';
import { hideInSwitcher } from '#/platform/app-switcher';

let inSight = 0;

export const isSecretInSight = () => inSight > 0;

export function useSecretInSight(shows: boolean) {
  useEffect(() => {
    if (!shows) return;
    inSight += 1;
    if (inSight === 1) hideInSwitcher(true);
    return () => {
      inSight -= 1;
      if (inSight === 0) hideInSwitcher(false);
    };
  }, [shows]);
}
