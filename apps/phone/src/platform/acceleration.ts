import { Accelerometer } from 'expo-sensors';
import type { Acceleration } from './phone-data';

export const CAN_FEEL_SHAKES = true;

/** Tells it so often, until the returned function is called. */
export function watchAcceleration(everyMs: number, hear: (acceleration: Acceleration) => void): () => void {
  Accelerometer.setUpdateInterval(everyMs);
  const subscription = Accelerometer.addListener(hear);
  return () => subscription.remove();
}
