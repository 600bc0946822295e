import type { Access, Point, Position, PositionAccuracy } from './phone-data';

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

/** Asks nobody. */
export async function locationAccess(): Promise<Access> {
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  return state === 'prompt' ? 'undetermined' : state;
}

/** What the browser has found before, without another look. Null when that is longer ago, or known less exactly. */
export const lastPosition = (
  maxAgeMs = Number.POSITIVE_INFINITY,
  accuracyM = Number.POSITIVE_INFINITY,
): Promise<Position | null> =>
  locate({ maximumAge: maxAgeMs, timeout: 0 }).then(
    (position) => ((position.accuracyM ?? 0) <= accuracyM ? position : null),
    () => null,
  );

/** Takes as long as it takes, which may be forever. */
export const findPosition = (accuracy: PositionAccuracy): Promise<Position> =>
  locate({ enableHighAccuracy: accuracy !== 'balanced' });

/** Browsers know no addresses. */
export const findAddress = async (_address: string): Promise<Point | null> => null;

export const placeNameAt = async (_point: Point): Promise<string | null> => null;
