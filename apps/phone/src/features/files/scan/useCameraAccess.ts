import { useEffect, useState } from 'react';
import { askForCamera, type CameraAccess, cameraAccess } from '#/platform/camera-access';
import { onForegroundChange } from '#/platform/foreground';

/** Null until it is known. Somebody may change it in the system's settings and come back. */
export function useCameraAccess(): [access: CameraAccess | null, ask: () => void] {
  const [access, setAccess] = useState<CameraAccess | null>(null);
  useEffect(() => {
    const refresh = () => void cameraAccess().then(setAccess);
    refresh();
    return onForegroundChange((inFront) => inFront && refresh());
  }, []);
  return [access, () => void askForCamera().then(setAccess)];
}
