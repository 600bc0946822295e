import { every } from '@ruvo/client/clock';
import { useEffect, useEffectEvent } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { useInForeground } from '#/state/useInForeground';

const LOOK_MS = 5000;

/** Follows the assistant's work in the background, for as long as somebody looks. */
export function useLookAgain(isAtWork: boolean, look: () => void) {
  const isSeen = useScreenFocused();
  const isFollowed = useInForeground() && isSeen && isAtWork;
  const again = useEffectEvent(look);
  useEffect(() => (isFollowed ? every(clock, LOOK_MS, again) : undefined), [isFollowed]);
}
