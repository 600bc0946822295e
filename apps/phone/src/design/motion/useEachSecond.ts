import { useCallback, useSyncExternalStore } from 'react';
import { clock } from '#/platform/clock';
import { useScreenFocused } from './ScreenFocus';

/** What `read` says of the present moment. While `active`, its screen redraws in the second in which that changes. */
export function useEachSecond<T extends number | boolean | string | null>(
  active: boolean,
  read: (now: number) => T,
): T {
  const isSeen = useScreenFocused() && active;
  const subscribe = useCallback((look: () => void) => (isSeen ? onSeconds(look) : () => {}), [isSeen]);
  const look = () => read(clock.now());
  return useSyncExternalStore(subscribe, look, look);
}

/** With each second of the clock, so that all countdowns on screen change at once. */
function onSeconds(look: () => void) {
  const next = () =>
    clock.after(1000 - (clock.now() % 1000), () => {
      cancel = next();
      look();
    });
  let cancel = next();
  return () => cancel();
}
