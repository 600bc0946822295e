import {
  Accuracy,
  geocodeAsync,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  type LocationObject,
  requestForegroundPermissionsAsync,
  reverseGeocodeAsync,
} from 'expo-location';
import type { Access, Point, Position, PositionAccuracy } from './phone-data';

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

/** Asks nobody. */
export const locationAccess = async (): Promise<Access> => (await getForegroundPermissionsAsync()).status;

/** Where the phone was when any of its apps last wanted to know. Null when that is longer ago, or known less exactly. */
export async function lastPosition(maxAgeMs?: number, accuracyM?: number): Promise<Position | null> {
  const position = await getLastKnownPositionAsync({ maxAge: maxAgeMs, requiredAccuracy: accuracyM });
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

/** Where an address is. Null when there is no such place. */
export async function findAddress(address: string): Promise<Point | null> {
  const [place] = await geocodeAsync(address);
  return place ? { lat: place.latitude, lng: place.longitude } : null;
}

/** What people call a place. */
export async function placeNameAt({ lat, lng }: Point): Promise<string | null> {
  const [place] = await reverseGeocodeAsync({ latitude: lat, longitude: lng });
  return place?.name || place?.street || place?.city || null;
}
