import { useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';
import { offerFocus } from './keep-focus';

/**
 * For what tells how something ended: where the keyboard goes on when the control that was pressed has gone. Otherwise that would
 * be the next control, which the same key would press. Offered when it comes, and with other `news`.
 */
export function useHeir(news?: unknown) {
  const ref = useRef<View>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: news says when to look.
  useLayoutEffect(() => {
    const heir = ref.current as unknown as HTMLElement | null;
    if (!heir) return;
    // By hand, for good: it keeps the focus when it has nothing to tell any more.
    heir.tabIndex = -1;
    // Like a heading, it can't be pressed.
    heir.style.outline = 'none';
    offerFocus(heir);
  }, [news]);
  return { ref };
}
