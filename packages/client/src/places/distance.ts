/** In decimal degrees. */
export interface LatLng {
  lat: number;
  lng: number;
}

const EARTH_DIAMETER_M = 12_742_000;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Metres between two places, as a bird flies. */
export function distanceM(a: LatLng, b: LatLng): number {
  const [up, across] = [radians(b.lat - a.lat), radians(b.lng - a.lng)];
  const h =
    Math.sin(up / 2) ** 2 + Math.cos(radians(a.lat)) * Math.cos(radians(b.lat)) * Math.sin(across / 2) ** 2;
  return EARTH_DIAMETER_M * Math.asin(Math.min(1, Math.sqrt(h)));
}
