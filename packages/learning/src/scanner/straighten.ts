// Turns the page that was found into a flat, upright picture.

import { type DocumentDetection, findDocument, type ScanOptions } from './find-document';
import type { RgbaImage } from './pixels';
import type { Point, Quad } from './polygon';

/** The rows of a 3 × 3 matrix, its last value 1. */
export type Homography = readonly number[];

/** Maps each point of `from` to the one of `to`. */
export function homography(from: Quad, to: Quad): Homography {
  // Each corner gives two of the eight equations: u * (h6 * x + h7 * y + 1) = h0 * x + h1 * y +
  // h2, and the same for v. Multiplied out, the known side stands last in the row.
  const rows = from.flatMap(({ x, y }, place) => {
    const { x: u, y: v } = to[place]!;
    return [
      [x, y, 1, 0, 0, 0, -u * x, -u * y, u],
      [0, 0, 0, x, y, 1, -v * x, -v * y, v],
    ];
  });
  for (let column = 0; column < 8; column++) {
    // A corner at 0, 0 gives rows that begin with 0, so without looking for the largest value the
    // division below could be by 0.
    let pivot = column;
    for (let row = column + 1; row < 8; row++) {
      if (Math.abs(rows[row]![column]!) > Math.abs(rows[pivot]![column]!)) pivot = row;
    }
    const best = rows[pivot]!;
    if (Math.abs(best[column]!) < 1e-12) {
      throw new Error('Degenerate quadrilateral: cannot compute a homography.');
    }
    [rows[pivot], rows[column]] = [rows[column]!, best];
    for (const row of rows) {
      const factor = row[column]! / best[column]!;
      // With a factor of 1, `best` would wipe itself out. All other rows are cleared, those above
      // too, so no second pass has to go back up.
      if (row === best || factor === 0) continue;
      for (let place = column; place < 9; place++) row[place]! -= factor * best[place]!;
    }
  }
  return [...rows.map((row, place) => row[8]! / row[place]!), 1];
}

export function applyHomography(h: Homography, { x, y }: Point): Point {
  const w = h[6]! * x + h[7]! * y + h[8]!;
  return { x: (h[0]! * x + h[1]! * y + h[2]!) / w, y: (h[3]! * x + h[4]! * y + h[5]!) / w };
}

const length = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

export function warpPerspective(
  photo: RgbaImage,
  corners: Quad,
  givenWidth?: number,
  givenHeight?: number,
  maxOutSide = 2000,
): RgbaImage {
  const [a, b, c, d] = corners;
  // The longer of two opposite sides counts, so the one that perspective has shortened doesn't
  // cost the other its detail.
  const across = givenWidth ?? Math.max(length(a, b), length(d, c));
  const down = givenHeight ?? Math.max(length(a, d), length(b, c));
  // One given size is enough to turn off `maxOutSide`; the other is then the length measured in
  // the photo.
  const isGiven = givenWidth !== undefined || givenHeight !== undefined;
  const shrink = isGiven ? 1 : Math.min(1, maxOutSide / Math.max(across, down));
  const width = Math.max(1, Math.round(across * shrink));
  const height = Math.max(1, Math.round(down * shrink));
  // Places are counted from 0, so the last pixel, not the one after it, falls on the page's
  // corner.
  const [right, bottom] = [width - 1, height - 1];
  const toPhoto = homography(
    [
      { x: 0, y: 0 },
      { x: right, y: 0 },
      { x: right, y: bottom },
      { x: 0, y: bottom },
    ],
    corners,
  );
  const data = new Uint8ClampedArray(width * height * 4);
  // Goes from the page back to the photo, so that each pixel of the page gets a colour and no gaps
  // stay.
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at += 4) mix(photo, applyHomography(toPhoto, { x, y }), data, at);
  }
  return { width, height, data };
}

/** Writes the colour of a place between four pixels. Beyond the photo goes on what stands at its edge. */
function mix({ width, height, data }: RgbaImage, { x, y }: Point, to: Uint8ClampedArray, at: number): void {
  const left = Math.min(width - 1, Math.max(0, x));
  const top = Math.min(height - 1, Math.max(0, y));
  const [column, row] = [Math.floor(left), Math.floor(top)];
  const [fx, fy] = [left - column, top - row];
  // In the last column or row the neighbour is the pixel itself. Past the end of the data one
  // would read undefined, and the NaN from it would be stored as 0.
  const right = column < width - 1 ? 4 : 0;
  const below = row < height - 1 ? 4 * width : 0;
  for (let channel = 0; channel < 4; channel++) {
    const from = (row * width + column) * 4 + channel;
    const upper = data[from]! * (1 - fx) + data[from + right]! * fx;
    const lower = data[from + below]! * (1 - fx) + data[from + below + right]! * fx;
    to[at + channel] = upper * (1 - fy) + lower * fy;
  }
}

export interface ScanResult {
  image: RgbaImage;
  detection: DocumentDetection;
}

/** Null when the photo shows no page. */
export function scanDocument(photo: RgbaImage, options: ScanOptions = {}): ScanResult | null {
  const detection = findDocument(photo, options);
  if (!detection) return null;
  // Without `maxOutSide` this passes undefined, so the default of 2000 holds.
  const image = warpPerspective(photo, detection.quad, undefined, undefined, options.maxOutSide);
  return { image, detection };
}
