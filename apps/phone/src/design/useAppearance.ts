// Follows the system's light or dark setting, but waits until nobody would lose anything by the switch.
import { useEffect, useEffectEvent, useState } from 'react';
import { AppState, useColorScheme } from 'react-native';
import { mustKeepScreens } from './keep-screens';
import { keepForScreens } from './kept-with-screen';
import { applyScheme, isDark } from './theme';

const SETTLE_MS = 350;
const RETRY_MS = 1500;

/** Returns the number of switches so far. The root layout rebuilds all screens whenever it grows. */
export function useAppearance(canApply: () => boolean) {
  const scheme = useColorScheme();
  const [switches, setSwitches] = useState(0);
  const mayApply = useEffectEvent(() => !mustKeepScreens() && canApply());

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const attemptIn = (ms: number) => {
      clearTimeout(timer);
      timer = setTimeout(attempt, ms);
    };
    const attempt = () => {
      if (AppState.currentState !== 'active') return;
      if (scheme !== 'light' && scheme !== 'dark') return;
      const dark = scheme === 'dark';
      if (dark !== isDark && !mayApply()) return attemptIn(RETRY_MS);
      if (!applyScheme(dark)) return;
      keepForScreens();
      setSwitches((count) => count + 1);
    };
    attemptIn(SETTLE_MS);
    const watch = AppState.addEventListener('change', (state) => {
      if (state === 'active') attemptIn(SETTLE_MS);
    });
    return () => {
      clearTimeout(timer);
      watch.remove();
    };
  }, [scheme]);

  return switches;
}
