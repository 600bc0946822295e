// Whether somebody could speak to the app now.
import { clock } from '#/platform/clock';
import { probeMic } from '#/platform/microphone';
import type { VoiceReadiness } from '#/platform/recognition';
import { isRecognitionAvailable, recognizesOnDevice } from '#/platform/speech-recognition';

/** No for a question that fails. */
const says = (question: () => boolean): boolean => {
  try {
    return question();
  } catch {
    return false;
  }
};

export const hasOnDeviceRecognition = () => says(recognizesOnDevice);

export async function voiceAvailable() {
  const available = says(isRecognitionAvailable);
  return { available, onDevice: available && hasOnDeviceRecognition() };
}

/** A microphone may be taken at any moment. */
const PROBE_LASTS_MS = 5000;

let lastGoodProbe = Number.NEGATIVE_INFINITY;

export const isMicFresh = () => clock.elapsed() - lastGoodProbe <= PROBE_LASTS_MS;

/** Whether there is a microphone to listen with. `listen` wants to know that it was there just now. */
export async function micReady(): Promise<VoiceReadiness> {
  const readiness = await probeMic().catch((): VoiceReadiness => ({ ok: false, reason: 'probe-failed' }));
  lastGoodProbe = readiness.ok ? clock.elapsed() : Number.NEGATIVE_INFINITY;
  return readiness;
}

/** The same for a sound file, which needs no microphone. */
export async function voiceReady(audioUri?: string): Promise<VoiceReadiness> {
  const { available } = await voiceAvailable();
  if (available) return audioUri ? { ok: true } : micReady();
  const mic = audioUri ? null : await micReady();
  const isSimulator = mic && !mic.ok && mic.reason === 'simulator';
  return { ok: false, reason: isSimulator ? 'simulator' : 'unavailable' };
}
