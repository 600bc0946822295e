/*
 * Checks the page finder and the straightening on pictures drawn in code, so that the true corners
 * are known. `picture` paints pixels from a function, and `photo` uses it to draw a sheet from a
 * seed and returns the quad it drew. The tests compare that quad with what is found, then try the
 * helpers on small inputs whose results can be worked out by hand.
 */
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test } from 'vitest';
import { findDocument } from './find-document';
import { otsu, type RgbaImage, toGray } from './pixels';
import { isConvex, orderCorners, type Point, type Quad } from './polygon';
import { applyHomography, homography, scanDocument, warpPerspective } from './straighten';

const picture = (width: number, height: number, grayAt: (x: number, y: number) => number): RgbaImage => {
  const data = new Uint8ClampedArray(width * height * 4).fill(255);
  for (let pixel = 0; pixel < width * height; pixel++) {
    // The end is exclusive, so red, green and blue are written and the alpha of 255 stays.
    data.fill(grayAt(pixel % width, Math.floor(pixel / width)), pixel * 4, pixel * 4 + 3);
  }
  return { width, height, data };
};

const isInside = (quad: Quad, x: number, y: number) =>
  quad.every(({ x: ax, y: ay }, place) => {
    const b = quad[(place + 1) % 4]!;
    // For a clockwise quad, a point inside lies on the same side of all four edges. Zero counts
    // too, so the edge belongs to the sheet.
    return (b.x - ax) * (y - ay) - (b.y - ay) * (x - ax) >= 0;
  });

/** A turned, skewed sheet with lines of writing on a darker table, all of it softly shaded. */
function photo(seed: number, width = 600, height = 800) {
  const random = seededRandom(seed);
  const between = (low: number, high: number) => low + (high - low) * random();
  const turn = between(-0.35, 0.35);
  const [halfWidth, halfHeight] = [width * between(0.27, 0.36), height * between(0.27, 0.36)];
  const corner = (x: number, y: number): Point => {
    const [skewedX, skewedY] = [x * halfWidth * between(0.9, 1), y * halfHeight * between(0.9, 1)];
    return {
      x: width / 2 + skewedX * Math.cos(turn) - skewedY * Math.sin(turn),
      y: height / 2 + skewedX * Math.sin(turn) + skewedY * Math.cos(turn),
    };
  };
  const quad: Quad = [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)];
  const [paper, table, shade] = [between(200, 245), between(40, 110), between(-30, 30)];
  const image = picture(width, height, (x, y) => {
    // The shading adds at most 15 either way and the noise 6, so the darkest paper, 200 - 21 =
    // 179, stays above the lightest table, 110 + 21 = 131.
    const light = shade * (x / width - 0.5) + between(-6, 6);
    if (!isInside(quad, x, y)) return table + light;
    // Writing can be as dark as the table, but it keeps to the middle of the sheet, so the outline
    // stays whole.
    const isWriting =
      y % 24 < 3 &&
      x % 40 < 30 &&
      Math.abs(x - width / 2) < width / 8 &&
      Math.abs(y - height / 2) < height / 6;
    return (isWriting ? 90 : paper) + light;
  });
  return { image, quad };
}

test('finds the page on a darker table, however it lies', () => {
  for (let seed = 1; seed <= 24; seed++) {
    const { image, quad } = photo(seed);
    const found = findDocument(image);
    const far = quad.map(({ x, y }, place) => {
      const corner = found?.quad[place] ?? { x: 0, y: 0 };
      return Math.hypot(corner.x - x, corner.y - y);
    });
    // That is 24 pixels, or under 8 in the small picture, which is 3.125 times smaller. When
    // nothing is found the corners count as 0, 0, and the distance is far too large.
    expect(Math.max(...far), `photo ${seed}`).toBeLessThan(0.03 * 800);
    expect(found?.confidence).toBeGreaterThan(0.5);
  }
});

test('finds none where there is none', () => {
  expect(findDocument(picture(400, 300, () => 128))).toBeNull();
  // Shrunk to a width of 256, the strip is 6 pixels high, less than the 8 a search needs.
  expect(findDocument(picture(2000, 50, (x) => (x < 900 ? 250 : 10)))).toBeNull();
  // The bright patch has 3,600 of 120,000 pixels, a share of 0.03 and so less than `minArea`.
  expect(findDocument(picture(400, 300, (x, y) => (x < 60 && y < 60 ? 250 : 10)))).toBeNull();
  expect(scanDocument(picture(400, 300, () => 128))).toBeNull();
});

test('a photo is only ever made smaller', () => {
  expect(toGray(picture(300, 400, () => 10))).toMatchObject({ width: 192, height: 256 });
  expect(toGray(picture(200, 100, () => 10))).toMatchObject({ width: 200, height: 100, scale: 1 });
  expect(otsu(new Float32Array(9).fill(7))).toBe(0);
});

test('corners begin at the top left', () => {
  const named = (text: string) => text.split(' ').map((pair) => ({ x: Number(pair[0]), y: Number(pair[1]) }));
  expect(orderCorners(named('99 00 09 90'))).toEqual(named('00 90 99 09'));
  // Two corners of the diamond share the smallest sum, 4; the one that comes first by angle, 4 0,
  // begins.
  expect(orderCorners(named('04 48 84 40'))).toEqual(named('40 84 48 04'));
  expect(() => orderCorners(named('00 90 99'))).toThrow('orderCorners needs 4 points, got 3');
  // Three points on one line make a turn of 0, which counts for neither direction.
  expect(isConvex(named('00 40 80 88'))).toBe(false);
});

test('the page comes out upright and flat', () => {
  const { image, quad } = photo(3);
  const page = scanDocument(image)?.image;
  expect(
    Math.abs((page?.width ?? 0) - Math.hypot(quad[1].x - quad[0].x, quad[1].y - quad[0].y)),
  ).toBeLessThan(30);
  const corner = (x: number, y: number) => page?.data[(y * page.width + x) * 4] ?? 0;
  expect(Math.min(corner(20, 20), corner((page?.width ?? 0) - 20, (page?.height ?? 0) - 20))).toBeGreaterThan(
    150,
  );

  const box = (width: number, height: number): Quad => [
    { x: 0, y: 0 },
    { x: width, y: 0 },
    { x: width, y: height },
    { x: 0, y: height },
  ];
  const plain = picture(100, 50, (x) => x);
  expect(warpPerspective(plain, box(100, 50))).toMatchObject({ width: 100, height: 50 });
  expect(warpPerspective(plain, box(2000, 3000))).toMatchObject({ width: 1333, height: 2000 });
  expect(warpPerspective(plain, box(100, 50), 30)).toMatchObject({ width: 30, height: 50 });
  // Sides of length 0 give a page of one pixel, whose four corners all lie at 0, 0, so the first
  // pivot is 0.
  expect(() => warpPerspective(plain, box(0, 0))).toThrow('Degenerate quadrilateral');
  const map = homography(box(10, 10), quad);
  expect(applyHomography(map, { x: 10, y: 10 }).x).toBeCloseTo(quad[2].x, 6);
});
