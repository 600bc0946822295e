import { authenticateAsync, getEnrolledLevelAsync, SecurityLevel } from 'expo-local-authentication';
import { Platform } from 'react-native';

/** Why nobody can be recognized here, whatever they do. */
export const noBiometrics: string | null = null;

/** Whether fingerprint, face or at least a PIN protect the phone. */
export const hasScreenLock = async () => (await getEnrolledLevelAsync()) !== SecurityLevel.NONE;

const CANCELLED = new Set(['user_cancel', 'system_cancel', 'app_cancel']);

/** Android 9 and 10 take a PIN only beside any biometrics: asked for a PIN or strong ones, they end the app. */
const takesPinBesideStrong = () =>
  Platform.OS !== 'android' || Platform.Version < 28 || Platform.Version > 29;

/** The phone asks for its owner's fingerprint or face, or for their PIN where that will do as well. */
export async function recognizeOwner(
  promptMessage: string,
  cancelLabel: string,
  takesPin = true,
): Promise<'recognized' | 'cancelled' | 'failed'> {
  const answer = await authenticateAsync({
    promptMessage,
    cancelLabel,
    disableDeviceFallback: !takesPin,
    // Without it iOS would offer the PIN all the same.
    ...(!takesPin && { fallbackLabel: '' }),
    biometricsSecurityLevel: takesPin && !takesPinBesideStrong() ? 'weak' : 'strong',
  });
  if (answer.success) return 'recognized';
  return CANCELLED.has(answer.error) ? 'cancelled' : 'failed';
}
