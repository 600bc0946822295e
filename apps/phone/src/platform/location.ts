import {
  Accuracy,
  getCurrentPositionAsync,
  getLastKnownPositionAsync,
  type LocationObject,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import type { Position, PositionAccuracy } from './phone-data';

const ACCURACIES: Record<PositionAccuracy, Accuracy> = {
  balanced: Accuracy.Balanced,
  high: Accuracy.High,
  highest: Accuracy.Highest,
};

const describe = ({ coords, timestamp }: LocationObject): Position => ({
  lat: coords.latitude,
  lng: coords.longitude,
  accuracyM: coords.accuracy,
  at: timestamp,
});

/** Asks for the permission to know it while the app is in use, unless the phone's owner has answered before. */
export const askForLocation = async (): Promise<boolean> =>
  (await requestForegroundPermissionsAsync()).granted;

/** Where the phone was when any of its apps last wanted to know. Null when that is longer ago. */
export async function lastPosition(maxAgeMs?: number): Promise<Position | null> {
  const position = await getLastKnownPositionAsync({ maxAge: maxAgeMs });
  return position && describe(position);
}

/** Takes as long as it takes, which may be forever. */
export const findPosition = async (accuracy: PositionAccuracy): Promise<Position> =>
  describe(
    await getCurrentPositionAsync({
      accuracy: ACCURACIES[accuracy],
      // The system would ask its owner to change the phone's settings.
      mayShowUserSettingsDialog: false,
    }),
  );
