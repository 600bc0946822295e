// A switch between light and dark rebuilds every screen. It waits while a screen holds something that this would lose.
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
