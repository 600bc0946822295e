// What speech recognizers have in common, on phones and in browsers.

export interface RecognitionOptions {
  /** A language tag such as "de-AT". */
  lang: string;
  /** Goes on after pauses. */
  continuous: boolean;
  /** Nothing that is said may leave the device. */
  onDevice: boolean;
  /** A sound file on the phone to listen to, in place of the microphone. */
  audioUri?: string;
}

export interface RecognitionHandlers {
  /** What was said since the last final result. */
  onResult: (text: string, isFinal: boolean) => void;
  /** From -2 for silence to 10. */
  onVolume: (value: number) => void;
  onError: (code: string, message: string) => void;
  onEnd: () => void;
}

export interface Recognition {
  /** The last results and the end still come. */
  stop: () => void;
  /** Nothing more comes. */
  abort: () => void;
}

/** What is allowed: the microphone, and to turn speech into text. */
export interface VoicePermission {
  granted: boolean;
  status: string;
  canAskAgain: boolean;
  /** A policy of the device forbids it. */
  restricted?: boolean;
}

/** "no-input" is a device without a microphone, and "probe-failed" one that doesn't say. */
export type VoiceReadiness =
  { ok: true } | { ok: false; reason: 'unavailable' | 'simulator' | 'no-input' | 'probe-failed' };
