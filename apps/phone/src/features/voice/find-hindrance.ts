import { ensureVoicePermission, voicePermission } from './permission';
import { micReady, voiceReady } from './readiness';
import { errorHint, hintOf, micHint, permissionHint, type VoiceHint } from './voice-hints';

interface Hindrance {
  hint: VoiceHint | null;
  /** There is nothing to listen with. */
  noMicrophone?: boolean;
}

/**
 * What keeps the phone from listening now, or null. Asks for permission where nobody was asked before: who has just
 * answered that holds nothing any more, so that is a hindrance, too. Goes no further once `signal` says that nobody waits.
 */
export async function findHindrance(signal: AbortSignal, audioUri?: string): Promise<Hindrance | null> {
  const voice = await voiceReady(audioUri);
  if (signal.aborted) return null;
  if (!voice.ok) {
    if (voice.reason === 'unavailable') return { hint: hintOf('unavailable') };
    return { hint: micHint(voice.reason), noMicrophone: true };
  }

  let permission = await voicePermission();
  if (signal.aborted) return null;
  // Android also calls it blocked when somebody left its question unanswered, and asks again.
  if (permission === 'ask' || permission === 'blocked') {
    const isGranted = await ensureVoicePermission();
    if (signal.aborted) return null;
    if (isGranted && !audioUri) return { hint: hintOf('micOnHoldToTalk') };
    permission = await voicePermission();
    if (signal.aborted) return null;
  }
  if (permission !== 'granted') return { hint: permissionHint(permission) ?? errorHint('not-allowed') };

  const mic = audioUri ? null : await micReady();
  return mic && !mic.ok ? { hint: micHint(mic.reason), noMicrophone: true } : null;
}
