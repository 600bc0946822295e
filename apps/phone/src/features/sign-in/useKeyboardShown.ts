/*
 * Turns the animated keyboard inset into a React boolean: a reaction watches whether any room is
 * covered and hands each change over to the React Native side, where the layout easing comes
 * before the state update.
 */
import { useState } from 'react';
import { useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useKeyboardInset } from '#/design/fields/keyboard';
import { easeLayout } from '#/design/motion/ease-layout';

/** Whether the on-screen keyboard takes room. What changes with it eases into place. */
export function useKeyboardShown(): boolean {
  const [shown, setShown] = useState(false);
  const covered = useKeyboardInset();
  const follow = (now: boolean) => {
    easeLayout();
    setShown(now);
  };
  useAnimatedReaction(
    () => covered.value > 0,
    (now, before) => {
      // On the first run `before` is null and counts as false, so a keyboard that is closed at the
      // start sets no state, while one already open does.
      if (now !== (before ?? false)) scheduleOnRN(follow, now);
    },
  );
  return shown;
}
