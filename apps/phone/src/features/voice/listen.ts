import { clock } from '#/platform/clock';
import { startRecognition } from '#/platform/speech-recognition';
import { fetchApprovalWords } from './looks-like-approval';
import { mergeDictation } from './merge-dictation';
import { phoneLanguage } from './phone-language';
import { hasOnDeviceRecognition, isMicFresh } from './readiness';
import { beQuiet } from './speak';

interface ListenHandlers {
  /** All that was heard until now. */
  onPartial?: (text: string) => void;
  /** Comes once at most, after everything else that was heard. */
  onFinal: (text: string) => void;
  /** How loud it is, from 0 to 1. */
  onLevel?: (level: number) => void;
  onError?: (code: string, message: string) => void;
  /** Whether all was heard that was said until `stop`. It may also fail, or end by itself in the middle of a sentence. */
  onEnd?: (isWhole: boolean) => void;
}

interface ListenOptions {
  /** The phone's own language, unless it is given. */
  lang?: string;
  /** Goes on after pauses, until it is stopped. */
  continuous?: boolean;
  /** A sound file to turn into text, in place of what the microphone hears. */
  audioUri?: string;
}

export interface ListenHandle {
  /** What was said last still comes, and then the end. */
  stop: () => void;
  /** Nothing more comes. */
  abort: () => void;
}

const SILENCE = -2;
const LOUDEST = 10;

const levelOf = (volume: number) => Math.min(1, Math.max(0, (volume - SILENCE) / (LOUDEST - SILENCE)));

/** A recognizer that was stopped may never answer. */
const LAST_WORDS_MS = 3000;

const HEARD_NOTHING = new Set(['no-speech', 'speech-timeout']);

/** Ends the session that runs. The phone has one recognizer, and may have several microphones on screen. */
let endCurrent = () => {};

let isMicOpen = false;

/** Whether the app listens to the room: what it said now, it would hear itself. */
export const hearsRoom = () => isMicOpen;

/**
 * Listens once, in place of whoever listens. Throws when it can't begin, and when nobody made sure of the microphone in the
 * last seconds.
 */
export function listen(
  { onPartial, onFinal, onLevel, onError, onEnd }: ListenHandlers,
  { lang = phoneLanguage(), continuous = false, audioUri }: ListenOptions = {},
): ListenHandle {
  if (!audioUri && !isMicFresh()) throw new Error('no-input-route');
  // The phone would hear itself.
  if (!audioUri) beQuiet();
  // They come while somebody speaks.
  fetchApprovalWords(lang).catch(() => {});
  endCurrent();
  /** After each pause the recognizer forgets what it has settled. */
  let settled = '';
  let latest = '';
  let last = '';
  let isDelivered = false;
  let isOver = false;
  let isStopped = false;
  let hasFailed = false;
  /** Since it was stopped, the recognizer has settled what it heard last. */
  let isHeardOut = false;
  let stopWaiting = () => {};
  const heard = () => mergeDictation(settled, latest);
  const deliver = () => {
    isDelivered = true;
    onFinal(heard());
  };
  const close = () => {
    if (!isOver && !audioUri) isMicOpen = false;
    isOver = true;
    stopWaiting();
  };
  const end = (isWhole: boolean) => {
    close();
    if (heard() && !isDelivered) deliver();
    onEnd?.(isStopped && !hasFailed && isWhole);
  };

  const recognition = startRecognition(
    { lang, continuous, audioUri, onDevice: hasOnDeviceRecognition() },
    {
      onResult(text, isFinal) {
        isHeardOut = isStopped && isFinal;
        // Some recognizers settle the same words twice.
        const isRepeated = isFinal && !latest && text === last;
        if (isDelivered || isRepeated) return;
        latest = text;
        if (isFinal && !continuous) return deliver();
        if (isFinal) {
          settled = heard();
          last = text;
          latest = '';
        }
        onPartial?.(heard());
      },
      onVolume: (volume) => onLevel?.(levelOf(volume)),
      onError(code, message) {
        const isSilence = HEARD_NOTHING.has(code);
        hasFailed ||= !isSilence;
        // Many say this of the silence after the last word. And a browser takes the microphone away for another of its pages.
        if (code !== 'aborted' && !(isSilence && heard())) onError?.(code, message);
      },
      onEnd: () => end(true),
    },
  );
  // It may be over already.
  if (!isOver && !audioUri) isMicOpen = true;
  /** What was heard until now is all that comes. Words may still have been on their way. */
  const cutOff = () => {
    if (isOver) return;
    recognition.abort();
    end(isHeardOut);
  };
  endCurrent = cutOff;
  return {
    stop() {
      isStopped = true;
      recognition.stop();
      stopWaiting();
      stopWaiting = clock.after(LAST_WORDS_MS, cutOff);
    },
    abort() {
      close();
      recognition.abort();
    },
  };
}
