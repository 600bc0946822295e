import type { Position, PositionAccuracy } from './phone-data';

/** The browser asks its user first, unless they have answered before. */
const locate = (options: PositionOptions): Promise<Position> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords, timestamp }) =>
        resolve({
          lat: coords.latitude,
          lng: coords.longitude,
          accuracyM: coords.accuracy,
          at: timestamp,
        }),
      reject,
      options,
    ),
  );

const ASKING_MS = 30_000;

/** Browsers only ask when they are to find somebody. The time in which their user answers doesn't count. */
export const askForLocation = (): Promise<boolean> =>
  locate({ maximumAge: Number.POSITIVE_INFINITY, timeout: ASKING_MS }).then(
    () => true,
    ({ code, PERMISSION_DENIED }: GeolocationPositionError) => code !== PERMISSION_DENIED,
  );

/** What the browser has found before, without another look. Null when that is longer ago. */
export const lastPosition = (maxAgeMs = Number.POSITIVE_INFINITY): Promise<Position | null> =>
  locate({ maximumAge: maxAgeMs, timeout: 0 }).catch(() => null);

/** Takes as long as it takes, which may be forever. */
export const findPosition = (accuracy: PositionAccuracy): Promise<Position> =>
  locate({ enableHighAccuracy: accuracy !== 'balanced' });
