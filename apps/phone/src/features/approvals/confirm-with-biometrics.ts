import { tr } from '#/i18n/lookup';
import { hasScreenLock, recognizeOwner } from '#/platform/biometrics';
import { writtenMessage } from '#/state/connection/friendly';
import { promptText } from './prompt-text';

export type Confirmation =
  | { ok: true }
  | {
      ok: false;
      reason: 'no_lock' | 'cancelled' | 'failed';
      /** Says it to the person. */
      message: string;
    };

const NO_LOCK = 'Set a screen lock (fingerprint, face or PIN) on this phone to approve.';
const NOT_CONFIRMED = "Couldn't confirm it's you.";

/** Whether the phone's owner is the one who holds it. The app asks for that nowhere else, and it never fails. */
export async function confirmWithBiometrics(promptMessage: string): Promise<Confirmation> {
  try {
    if (!(await hasScreenLock())) return { ok: false, reason: 'no_lock', message: NO_LOCK };
    const answer = await recognizeOwner(promptText(promptMessage), tr('Cancel'));
    if (answer === 'recognized') return { ok: true };
    if (answer === 'cancelled') return { ok: false, reason: 'cancelled', message: 'Cancelled.' };
    return { ok: false, reason: 'failed', message: NOT_CONFIRMED };
  } catch (error) {
    return { ok: false, reason: 'failed', message: writtenMessage(error) ?? NOT_CONFIRMED };
  }
}
