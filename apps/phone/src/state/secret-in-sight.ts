// Whether the screen shows what nobody else may see, such as a form for secrets or a code that links an account. No picture
// may be taken of it then.

import { useEffect } from 'react';

let inSight = 0;

export const isSecretInSight = () => inSight > 0;

export function useSecretInSight(shows: boolean) {
  useEffect(() => {
    if (!shows) return;
    inSight += 1;
    return () => {
      inSight -= 1;
    };
  }, [shows]);
}
