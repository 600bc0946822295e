// What is said when voice input can't be used, by the keys of the dictation texts.
import { dt } from '#/i18n/dictation-texts';
import type { VoiceReadiness } from '#/platform/recognition';
import type { PermissionState } from './permission';

type TextKey = Parameters<typeof dt>[0];

export interface VoiceHint {
  /** "raw" for a message that is shown as it is. */
  key: TextKey | 'raw';
  /** In English. */
  message: string;
  /** The system's settings can help. */
  settings?: boolean;
}

export const hintOf = (key: TextKey, settings?: boolean): VoiceHint => ({
  key,
  message: dt(key, {}, 'en'),
  ...(settings !== undefined && { settings }),
});

export function permissionHint(state: PermissionState): VoiceHint | null {
  if (state === 'blocked') return hintOf('permBlocked', true);
  return state === 'restricted' ? hintOf('permRestricted', false) : null;
}

type Reason = Extract<VoiceReadiness, { ok: false }>['reason'];

export function micHint(reason: Reason): VoiceHint {
  if (reason === 'simulator') return hintOf('micSimulator');
  return hintOf(reason === 'no-input' ? 'micUnavailable' : 'micRetry');
}

const ERRORS = new Map<string, () => VoiceHint | null>([
  ['aborted', () => null],
  ['not-allowed', () => hintOf('permBlocked', true)],
  ['service-not-allowed', () => hintOf('errService', true)],
  ['no-speech', () => hintOf('errNoSpeech')],
  ['speech-timeout', () => hintOf('errNoSpeech')],
  ['audio-capture', () => hintOf('errAudioCapture')],
  ['network', () => hintOf('errNetwork')],
  ['language-not-supported', () => hintOf('errLanguage')],
]);

/** For an error of the recognizer. */
export function errorHint(code: string, message = ''): VoiceHint | null {
  const known = ERRORS.get(code);
  if (known) return known();
  return message ? { key: 'raw', message } : hintOf('unavailable');
}
