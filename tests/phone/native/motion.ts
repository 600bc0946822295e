// How the phone is moved, and pictures of its screen.
import { answers } from './host';
import type { NativeModule } from './watched';

const TO_AND_FRO = [1.5, -1.5, 1.5, -1.5, 1.5, -1.5];

/** Tells nothing while nobody listens, as the real one does. */
export function accelerometer(emit: (event: string, payload: unknown) => void): NativeModule {
  let isWatched = false;
  answers.shake = () => {
    const isFelt = isWatched;
    for (const x of TO_AND_FRO) emit('accelerometerDidUpdate', { x, y: 0, z: 1, timestamp: 0 });
    return isFelt;
  };
  return {
    startObserving() {
      isWatched = true;
    },
    stopObserving() {
      isWatched = false;
    },
    setUpdateInterval() {},
    isAvailableAsync: async () => true,
  };
}

/** A grey point. */
const PICTURE =
  '/9j/4AAQSkZJRgABAQEASABIAAD/2wBDAP//////////////////////////////////////////////////////////////////////////////////////wAALCAABAAEBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAAA//EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8AN//Z';

export const screenPictures: NativeModule = { captureScreen: async () => PICTURE };
