import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useRef } from 'react';
import { goBack } from '#/design/headers/go-back';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { holdPage } from '#/platform/hold-page';

interface Options {
  /** What is on the screen outlives the app: a browser may close the page without a question. */
  isKept?: boolean;
}

/** Asks before the screen is left, whichever way. `mayLeave` tells what came of it. */
export function useLeaveQuestion(
  asks: boolean,
  mayLeave: () => Promise<boolean>,
  { isKept = false }: Options = {},
) {
  const navigation = useNavigation();
  const inFront = useScreenFocused();
  const isAsking = useRef(false);
  const letGo = useRef(() => {});

  usePreventRemove(asks, async ({ data }) => {
    if (isAsking.current) return;
    isAsking.current = true;
    if (await mayLeave()) {
      letGo.current();
      navigation.dispatch(data.action);
    }
    isAsking.current = false;
  });

  useEffect(() => {
    if (!asks || !inFront) return;
    letGo.current = holdPage(() => goBack('/'), { mayClose: isKept });
    return letGo.current;
  }, [asks, inFront, isKept]);
}
