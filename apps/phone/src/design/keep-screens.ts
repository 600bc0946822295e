// A light or dark switch builds every screen anew. It waits while one of them holds what would be lost with it.
import { useEffect } from 'react';

let reasons = 0;

export const mustKeepScreens = () => reasons > 0;

/** Keeps all screens as they are while `when` is true: an open sheet, a focused field, unsaved changes. */
export function useKeepScreens(when: boolean) {
  useEffect(() => {
    if (!when) return;
    reasons += 1;
    return () => {
      reasons -= 1;
    };
  }, [when]);
}
