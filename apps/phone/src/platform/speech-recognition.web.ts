import type { Recognition, RecognitionHandlers, RecognitionOptions, VoicePermission } from './recognition';

/** The browser's own recognizer, as far as it is used here. */
interface Recognizer {
  lang: string;
  continuous: boolean;
  interimResults: boolean;
  onresult: ((event: SpeechRecognitionEvent) => void) | null;
  onerror: ((event: SpeechRecognitionErrorEvent) => void) | null;
  onend: (() => void) | null;
  start(): void;
  stop(): void;
  abort(): void;
}

type Names = 'SpeechRecognition' | 'webkitSpeechRecognition';

function browserRecognizer(): (new () => Recognizer) | undefined {
  const browser = globalThis as { [K in Names]?: new () => Recognizer };
  return browser.SpeechRecognition ?? browser.webkitSpeechRecognition;
}

/** Pages that came over plain http get no microphone. */
export const isRecognitionAvailable = () => browserRecognizer() !== undefined && 'mediaDevices' in navigator;

export const recognizesOnDevice = () => false;

export const TRANSCRIBES_FILES = false;

/** Some browsers forget it, and would ask at every press. */
let wasGranted = false;

const permission = (state: PermissionState): VoicePermission => ({
  granted: state === 'granted',
  status: state,
  canAskAgain: state !== 'denied',
});

export async function readPermission(): Promise<VoicePermission> {
  const { state } = await navigator.permissions.query({ name: 'microphone' });
  return permission(state === 'prompt' && wasGranted ? 'granted' : state);
}

export async function askPermission(): Promise<VoicePermission> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
  for (const track of microphone.getTracks()) track.stop();
  wasGranted = true;
  return permission('granted');
}

/**
 * Chrome on Android calls every result final, and each guess repeats the one before it. Only what it is sure of has a
 * confidence.
 */
const repeatsGuesses = () => /Android/.test(navigator.userAgent);

const isSettled = ({ isFinal, 0: best }: SpeechRecognitionResult) =>
  isFinal && !(best?.confidence === 0 && repeatsGuesses());

/** Throws when it can't begin. Browsers tell no volume. */
export function startRecognition(
  { lang, continuous }: RecognitionOptions,
  { onResult, onError, onEnd }: RecognitionHandlers,
): Recognition {
  const Recognizer = browserRecognizer();
  if (!Recognizer) throw new Error('This browser has no speech recognition.');
  const recognizer = Object.assign(new Recognizer(), { lang, continuous, interimResults: true });
  recognizer.onresult = ({ results, resultIndex }) => {
    let guess = '';
    for (const [index, result] of [...results].entries()) {
      const text = result[0]?.transcript ?? '';
      if (!isSettled(result)) guess = repeatsGuesses() ? text : guess + text;
      else if (index >= resultIndex) onResult(text, true);
    }
    if (guess) onResult(guess, false);
  };
  recognizer.onerror = ({ error, message }) => onError(error, message);
  recognizer.onend = onEnd;
  recognizer.start();
  return {
    stop: () => recognizer.stop(),
    abort() {
      recognizer.onresult = null;
      recognizer.onerror = null;
      recognizer.onend = null;
      recognizer.abort();
    },
  };
}
