import type { VoiceReadiness } from './recognition';
import { isRecognitionAvailable } from './speech-recognition';

/** A microphone is of no use to a browser that can't turn speech into text. */
export async function probeMic(): Promise<VoiceReadiness> {
  if (!isRecognitionAvailable()) return { ok: false, reason: 'unavailable' };
  const devices = await navigator.mediaDevices.enumerateDevices();
  return devices.some(({ kind }) => kind === 'audioinput') ? { ok: true } : { ok: false, reason: 'no-input' };
}
