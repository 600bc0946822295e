import type { VoicePermission } from '#/platform/recognition';
import { askPermission, readPermission } from '#/platform/speech-recognition';

/** "blocked": only the system's settings can change it. "restricted": a policy of the device forbids it. */
export type PermissionState = 'ask' | 'granted' | 'blocked' | 'restricted';

export function permissionState(answer?: VoicePermission): PermissionState {
  if (!answer) return 'ask';
  if (answer.restricted) return 'restricted';
  if (answer.granted) return 'granted';
  return answer.status === 'denied' && answer.canAskAgain === false ? 'blocked' : 'ask';
}

/** Whether the app may listen. Asks nobody. */
export const voicePermission = async (): Promise<PermissionState> =>
  permissionState(await readPermission().catch(() => undefined));

/** Asks the person, where the system still lets it. */
export const ensureVoicePermission = async (): Promise<boolean> =>
  askPermission().then(
    ({ granted }) => granted,
    () => false,
  );
