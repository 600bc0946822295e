// Stands in for the phone's recognizer: tests say what it hears.
import type {
  Recognition,
  RecognitionHandlers,
  RecognitionOptions,
  VoicePermission,
  VoiceReadiness,
} from '#/platform/recognition';

interface Session extends RecognitionHandlers {
  options: RecognitionOptions;
  isStopped: boolean;
}

const untouched = () => ({
  available: true,
  microphone: { ok: true } as VoiceReadiness,
  permission: { granted: true, status: 'granted', canAskAgain: true } as VoicePermission,
  /** What the person says when the phone asks for permission. */
  answer: true,
  /** The running session, or null. */
  session: null as Session | null,
});

export const recognizer = untouched();

export const resetRecognizer = () => void Object.assign(recognizer, untouched());

/** The running session, for tests that know that there is one. */
export function hearing(): Session {
  if (!recognizer.session) throw new Error('Nobody listens.');
  return recognizer.session;
}

export const isRecognitionAvailable = () => recognizer.available;
export const recognizesOnDevice = () => true;
export const TRANSCRIBES_FILES = true;
export const probeMic = async () => recognizer.microphone;
export const readPermission = async () => recognizer.permission;

export async function askPermission() {
  const granted = recognizer.answer;
  recognizer.permission = { granted, status: granted ? 'granted' : 'denied', canAskAgain: false };
  return recognizer.permission;
}

export function startRecognition(options: RecognitionOptions, handlers: RecognitionHandlers): Recognition {
  const session: Session = {
    ...handlers,
    options,
    isStopped: false,
    onEnd() {
      recognizer.session = null;
      handlers.onEnd();
    },
  };
  recognizer.session = session;
  return {
    stop() {
      session.isStopped = true;
    },
    abort() {
      recognizer.session = null;
    },
  };
}
