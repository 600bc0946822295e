// Places on the globe as points in a box, the way that web maps flatten it.

import type { LatLon } from './map';

export type Project = (lat: number, lon: number) => readonly [x: number, y: number];

/** Of the world's width: about 640 m at the equator. What lies closer together isn't magnified any further. */
const LEAST_SPAN = 0.000016;

/** From 0 to 1, with the north at the top. */
function mercator(lat: number, lon: number) {
  const sine = Math.sin((Math.max(-85, Math.min(85, lat)) * Math.PI) / 180);
  return [(lon + 180) / 360, 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)] as const;
}

/** One after the other: there may be too many for the arguments of a call. */
function extentOf(values: readonly number[]) {
  const low = values.reduce((least, value) => Math.min(least, value), Number.POSITIVE_INFINITY);
  const high = values.reduce((most, value) => Math.max(most, value), Number.NEGATIVE_INFINITY);
  return { middle: (low + high) / 2, span: Math.max(high - low, LEAST_SPAN) };
}

/** Fits the points into the box, in its middle and undistorted. `pad` is the share of each side that stays free. */
export function projector(points: readonly LatLon[], width: number, height: number, pad = 0.14): Project {
  const flat = points.map(([lat, lon]) => mercator(lat, lon));
  const across = extentOf(flat.map(([x]) => x));
  const down = extentOf(flat.map(([, y]) => y));
  const free = 1 - 2 * pad;
  const scale = Math.min((width * free) / across.span, (height * free) / down.span);
  return (lat, lon) => {
    const [x, y] = mercator(lat, lon);
    return [width / 2 + (x - across.middle) * scale, height / 2 + (y - down.middle) * scale];
  };
}

/** A line through the points, as the path of a drawing. */
export const pathD = (points: readonly LatLon[], project: Project) =>
  points
    .map(([lat, lon], index) => {
      const [x, y] = project(lat, lon);
      return `${index === 0 ? 'M' : 'L'}${x.toFixed(1)} ${y.toFixed(1)}`;
    })
    .join('');
