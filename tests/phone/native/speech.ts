// What the phone hears, and what it says.
import { answers, tell } from './host';
import { permission } from './permissions';
import { setTimeout } from './timers';
import type { NativeModule } from './watched';

type Emit = (event: string, payload?: object) => void;

/** Until Android's main thread gets to it. */
const SOON_MS = 10;

export function speechRecognition(appName: string, emit: Emit): NativeModule {
  const microphone = permission(`Allow ${appName} to record audio?`);
  let isListening = false;
  /** Since the last pause. */
  let words = '';

  const report = (isFinal: boolean) =>
    emit('result', { isFinal, results: [{ transcript: words, confidence: 0.9, segments: [] }] });
  const settle = () => {
    if (words) report(true);
    words = '';
  };
  const end = () =>
    setTimeout(() => {
      isListening = false;
      words = '';
      emit('audioend', { uri: null });
      emit('end', {});
    }, SOON_MS);
  const fail = (error: string, code = -1) => emit('error', { error, message: '', code });

  answers.speech = ({ said }) => {
    if (!isListening) return false;
    settle();
    for (const word of said.split(' ')) {
      words = `${words} ${word}`.trim();
      report(false);
    }
    return true;
  };

  return {
    isRecognitionAvailable: () => true,
    supportsOnDeviceRecognition: () => true,
    getPermissionsAsync: microphone.get,
    requestPermissionsAsync: microphone.request,

    start() {
      if (!microphone.isGranted()) {
        fail('not-allowed');
        return emit('end', {});
      }
      setTimeout(() => {
        isListening = true;
        emit('audiostart', { uri: null });
        emit('start', {});
      }, SOON_MS);
    },
    stop: () =>
      setTimeout(() => {
        // It complains about silence, also after the last word.
        if (words) settle();
        else fail('no-speech', 7);
        end();
      }, SOON_MS),
    // The end of what was aborted comes late, when the next may have been asked for.
    abort() {
      fail('aborted');
      end();
    },
  };
}

const LONGEST_TEXT = 4000;
const VOICE_READY_MS = 300;
const LETTER_MS = 10;

export function speechOutput(emit: Emit): NativeModule {
  let isReady = false;
  let queue: { id: string; text: string }[] = [];

  const next = () => {
    const [first] = queue;
    if (!first || !isReady) return;
    const { id, text } = first;
    tell('said', { text });
    emit('Exponent.speakingStarted', { id });
    setTimeout(() => {
      if (queue[0] !== first) return;
      queue.shift();
      emit('Exponent.speakingDone', { id });
      next();
    }, text.length * LETTER_MS);
  };

  return {
    maxSpeechInputLength: LONGEST_TEXT,
    isSpeaking: async () => queue.length > 0 && isReady,
    async speak(id, text) {
      // Nobody is told but who waits for this call, and the library doesn't.
      if (text.length > LONGEST_TEXT) throw new Error('Speech input text is too long!');
      queue.push({ id, text });
      if (isReady && queue.length === 1) next();
      if (isReady || queue.length > 1) return;
      setTimeout(() => {
        isReady = true;
        next();
      }, VOICE_READY_MS);
    },
    async stop() {
      // What waits for the voice to get ready is said all the same.
      if (!isReady) return;
      const stopped = queue;
      queue = [];
      for (const { id } of stopped) emit('Exponent.speakingStopped', { id });
    },
  };
}
