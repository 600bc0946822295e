import { Camera, type PermissionResponse } from 'expo-camera';
import { Platform } from 'react-native';

/** "ask": nobody has decided yet. "off": only the system's settings can change it. */
export type CameraAccess = 'on' | 'ask' | 'off';

function accessOf({ granted, canAskAgain, status }: PermissionResponse): CameraAccess {
  if (granted) return 'on';
  // A browser that was told no asks nobody again, whatever it says.
  return canAskAgain && !(Platform.OS === 'web' && status === 'denied') ? 'ask' : 'off';
}

export const cameraAccess = (): Promise<CameraAccess> =>
  Camera.getCameraPermissionsAsync().then(accessOf, () => 'ask');

export const askForCamera = (): Promise<CameraAccess> =>
  Camera.requestCameraPermissionsAsync().then(accessOf, () => 'off');
