import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { useKeepScreens } from '#/design/keep-screens';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useSteady } from '#/features/chat/useSteady';
import { hasOnDeviceRecognition } from '#/features/voice/readiness';
import { useScreenReader } from '#/features/voice/useScreenReader';
import { useVoiceLevel } from '#/features/voice/useVoiceLevel';
import { openAppSettings } from '#/platform/app-settings';
import { TRANSCRIBES_FILES } from '#/platform/speech-recognition';
import { Dictation } from './dictation';

export type DictationControls = ReturnType<typeof useDictation>;

/**
 * Dictation into a text that its owner reads and writes. It ends by itself when the text is sent. What it returns stays the
 * same while somebody types.
 */
export function useDictation(read: () => string, write: (text: string) => void) {
  const { level, onLevel, onWords, onEnd } = useVoiceLevel();
  const readNow = useSteady(read);
  const writeNow = useSteady((text: string) => {
    onWords();
    write(text);
  });
  const [dictation] = useState(() => new Dictation({ read: readNow, write: writeNow, onLevel }));
  const { mode, hint, supported } = useStore(dictation.view);
  const screenReader = useScreenReader();
  const inFront = useScreenFocused();

  useEffect(() => dictation.attach(), [dictation]);
  useLayoutEffect(() => dictation.follow());
  useEffect(() => {
    if (!inFront) dictation.leave();
  }, [dictation, inFront]);
  useEffect(() => {
    if (mode === 'idle') onEnd();
  }, [mode, onEnd]);
  // A switch between light and dark would build the composer anew.
  useKeepScreens(mode !== 'idle');

  return useMemo(
    () => ({
      mode,
      listening: mode === 'listening',
      hint,
      dismissHint: () => dictation.dismissHint(),
      supported,
      memoSupported: TRANSCRIBES_FILES,
      /** Otherwise what was recorded may go to the recognizer's maker. */
      onDevice: hasOnDeviceRecognition(),
      screenReader,
      startHold() {
        if (!screenReader) dictation.startHold();
      },
      endHold() {
        if (!screenReader) dictation.endHold();
      },
      toggle: () => void dictation.toggle(),
      /** What was said last is still written. */
      finish: () => dictation.finish(),
      showTheWay: () => dictation.showTheWay(),
      importMemo: () => void dictation.importMemo(),
      endMemo: () => dictation.endMemo(),
      openSettings: () => void openAppSettings(),
      /** How loud it is, from 0 to 1. */
      level,
    }),
    [dictation, mode, hint, supported, screenReader, level],
  );
}
