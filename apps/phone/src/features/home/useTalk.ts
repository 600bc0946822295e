import { useEffect, useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import { useKeepScreens } from '#/design/keep-screens';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useSteady } from '#/features/chat/useSteady';
import { mergeDictation } from '#/features/voice/merge-dictation';
import { useVoiceLevel } from '#/features/voice/useVoiceLevel';
import { draftsReady, draftText, useDraftCheck, writeDraft } from '#/state/outbox/drafts';
import { devicePref } from '#/state/storage/device-pref';
import { Talk } from './talk';

interface Listener {
  send: (message: string) => void;
  write: (text: string) => void;
  /** The draft that this is written into. */
  draft: string;
}

const isWritten = (text: string) => text.trim() !== '';

/** Whether the draft waits for the rest of a sentence. The phone may end the app during the call that came between. */
const halfSaid = devicePref('ruvo.halfsaid.v1', (stored) => stored === true);

/** Talking to Ruvo, for as long as the screen is there. */
export function useTalk({ draft, ...listener }: Listener) {
  const { level, onLevel, onWords, onEnd } = useVoiceLevel();
  const send = useSteady(listener.send);
  const hasDraft = useDraftCheck(draft, isWritten);
  useEffect(() => {
    if (hasDraft) return;
    void Promise.all([halfSaid.ready, draftsReady()]).then(() => {
      if (halfSaid.get() && !isWritten(draftText(draft))) halfSaid.set(false);
    });
  }, [hasDraft, draft]);
  const write = useSteady((text: string) => {
    if (hasDraft && halfSaid.get()) writeDraft(draft, mergeDictation(draftText(draft), text));
    else listener.write(text);
    halfSaid.set(true);
  });
  const [talk] = useState(() => new Talk({ send, write, isHalfSaid: halfSaid.get, onLevel }));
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
