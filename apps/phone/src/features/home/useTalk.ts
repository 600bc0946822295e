import { useEffect, useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import { useKeepScreens } from '#/design/keep-screens';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useSteady } from '#/features/chat/useSteady';
import { useVoiceLevel } from '#/features/voice/useVoiceLevel';
import { Talk } from './talk';

interface Listener {
  send: (message: string) => void;
  write: (text: string) => void;
}

/** Talking to Ruvo, for as long as the screen is there. */
export function useTalk(listener: Listener) {
  const { level, onLevel, onWords, onEnd } = useVoiceLevel();
  const send = useSteady(listener.send);
  const write = useSteady(listener.write);
  const [talk] = useState(() => new Talk({ send, write, onLevel }));
  const state = useStore(talk.view);
  const { listening, heard } = state;
  const inFront = useScreenFocused();
  useEffect(() => talk.attach(), [talk]);
  // Before a browser takes the focus from what can't be seen, as if the finger had left.
  useLayoutEffect(() => {
    if (!inFront) talk.leave();
  }, [talk, inFront]);
  useEffect(() => {
    if (heard) onWords();
    else onEnd();
  }, [heard, onWords, onEnd]);
  // A switch between light and dark would build the screen anew.
  useKeepScreens(listening);
  return { ...state, talk, level };
}
