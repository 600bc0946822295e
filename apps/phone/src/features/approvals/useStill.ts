import { every } from '@ruvo/client/clock';
import { useEffect, useRef, useState } from 'react';
import type { View } from 'react-native';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { onCoverChange } from '#/design/overlays/covering';
import { clock } from '#/platform/clock';
import { onForegroundChange } from '#/platform/foreground';
import { Still } from './still';
import { tellTooSoon } from './tell-too-soon';

const LOOK_EVERY_MS = 100;

const looks = new Set<() => void>();
let endLooks = () => {};

/** One clock looks at all that are in front. */
function lookOften(look: () => void) {
  if (looks.size === 0) {
    endLooks = every(clock, LOOK_EVERY_MS, () => {
      for (const one of looks) one();
    });
  }
  looks.add(look);
  return () => {
    looks.delete(look);
    if (looks.size === 0) endLooks();
  };
}

/** In a browser, the keyboard doesn't go on here by itself. The types lack it. */
const MARK = { dataSet: { answers: '' } } as object;

/**
 * For whatever answers a question, or can't be undone: nobody may hit it on the way to something else. A finger must come down
 * on what has stood in its place for half a second, whoever moved it. A key or a screen reader finds it wherever it is: for them
 * it must have been there for as long. What comes too soon does nothing.
 */
export function useStill() {
  const view = useRef<View>(null);
  const [still] = useState(() => new Still(clock));
  const isSeen = useScreenFocused();
  useEffect(() => {
    if (!isSeen) return;
    const come = () => still.come();
    come();
    still.look(view.current);
    const ends = [
      lookOften(() => still.look(view.current)),
      // Nobody has seen what lay below a sheet or came while the app was away, and who goes there may press twice.
      onCoverChange(come),
      onForegroundChange(come),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [isSeen, still]);

  /** Whether the finger that is down, if any, came at the right time. */
  const finger = useRef<boolean>(undefined);
  return {
    /** For the view that holds the buttons. */
    place: {
      ...MARK,
      ref: view,
      onStartShouldSetResponderCapture() {
        still.look(view.current);
        finger.current = still.hasStood();
        return false;
      },
      /** It has scrolled instead. */
      onTouchCancel() {
        finger.current = undefined;
      },
      /** A finger that was pulled away says nothing about a key. */
      onKeyDownCapture() {
        finger.current = undefined;
      },
    },
    ifStill(act: () => void) {
      const isMeant = finger.current ?? still.isThere();
      finger.current = undefined;
      if (isMeant) act();
      else tellTooSoon(view.current);
    },
  };
}
