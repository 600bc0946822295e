// Finds a sheet of paper in a photo: as its largest bright region, and as the largest one that strong edges enclose.

import {
  blur,
  eachNeighbour,
  type GrayImage,
  largestRegion,
  otsu,
  type Region,
  type RgbaImage,
  sobel,
  toGray,
} from './pixels';
import {
  convexHull,
  isConvex,
  largestQuad,
  orderCorners,
  type Point,
  polygonArea,
  type Quad,
  simplified,
} from './polygon';

export interface ScanOptions {
  /** Of the small picture in which it is sought. */
  maxSide?: number;
  blurRadius?: number;
  /** The smallest page, as a share of the photo. */
  minArea?: number;
  /** Of the straightened page. */
  maxOutSide?: number;
}

export interface DocumentDetection {
  /** In pixels of the photo. */
  quad: Quad;
  score: number;
  /** From 0 to 1. */
  confidence: number;
}

interface PageCandidate {
  quad: Quad;
  /** How well the region fills it. */
  fit: number;
  areaFrac: number;
  contrast: number;
}

const MOST_AREA = 0.98;
const LEAST_FIT = 0.8;
const HULL_POINTS = 16;
/** Weaker changes are no edges. */
const FAINT = 8;

/** Null when there is no page, or none that can be told from its table. */
export function findDocument(photo: RgbaImage, options: ScanOptions = {}): DocumentDetection | null {
  const { maxSide, blurRadius, minArea = 0.15 } = options;
  const small = toGray(photo, maxSide);
  const { width, height } = small;
  if (width < 8 || height < 8) return null;
  const image = { ...small, gray: blur(small.gray, width, height, blurRadius) };
  const candidates = [brightRegion(image), enclosedRegion(image)].flatMap(
    (region) => (region && candidateFrom(region, image, minArea)) ?? [],
  );
  const score = ({ areaFrac, fit }: PageCandidate) => areaFrac * fit;
  const best = candidates.sort((a, b) => score(b) - score(a))[0];
  if (!best) return null;
  const inPhoto = ({ x, y }: Point) => ({ x: (x * photo.width) / width, y: (y * photo.height) / height });
  const fit = Math.min(1, Math.max(0, (best.fit - LEAST_FIT) / (1 - LEAST_FIT)));
  return {
    quad: orderCorners(best.quad.map(inPhoto)),
    score: score(best),
    confidence: fit * Math.min(1, best.contrast / 48),
  };
}

function brightRegion({ gray, width }: GrayImage): Region {
  const threshold = otsu(gray);
  return largestRegion(
    Uint8Array.from(gray, (value) => (value > threshold ? 1 : 0)),
    width,
  );
}

/** What can't be reached from outside without crossing an edge. */
function enclosedRegion({ gray, width, height }: GrayImage): Region | null {
  const { mag } = sobel(gray, width, height);
  const strongest = mag.reduce((most, value) => Math.max(most, value), 0);
  if (strongest <= FAINT) return null;
  const threshold = Math.max(otsu(mag, strongest), 0.1 * strongest);
  const flat = Uint8Array.from(mag, (value) => (value <= threshold ? 1 : 0));
  const stack: number[] = [];
  const reach = (at: number) => {
    if (!flat[at]) return;
    flat[at] = 0;
    stack.push(at);
  };
  for (let at = 0; at < flat.length; at++) if (isOnBorder(at, width, flat.length)) reach(at);
  for (let at = stack.pop(); at !== undefined; at = stack.pop()) eachNeighbour(at, width, flat.length, reach);
  return largestRegion(flat, width);
}

const isOnBorder = (at: number, width: number, total: number) =>
  at < width || at >= total - width || at % width === 0 || at % width === width - 1;

function candidateFrom({ mask, size }: Region, image: GrayImage, minArea: number): PageCandidate | null {
  if (size === 0) return null;
  const quad = largestQuad(simplified(convexHull(outline(mask, image.width)), HULL_POINTS));
  if (!quad || !isConvex(quad)) return null;
  const area = polygonArea(quad);
  const areaFrac = area / mask.length;
  const fit = Math.min(size / area, area / size);
  if (areaFrac < minArea || areaFrac > MOST_AREA || fit < LEAST_FIT) return null;
  return { quad, fit, areaFrac, contrast: contrastOf(mask, size, image.gray) };
}

/** The corners of all pixels at the region's edge. */
function outline(mask: Uint8Array, width: number): Point[] {
  const points: Point[] = [];
  for (let at = 0; at < mask.length; at++) {
    if (!mask[at]) continue;
    let isEdge = isOnBorder(at, width, mask.length);
    eachNeighbour(at, width, mask.length, (next) => {
      isEdge ||= !mask[next];
    });
    if (!isEdge) continue;
    const [x, y] = [at % width, Math.floor(at / width)];
    points.push({ x, y }, { x: x + 1, y }, { x: x + 1, y: y + 1 }, { x, y: y + 1 });
  }
  return points;
}

function contrastOf(mask: Uint8Array, size: number, gray: Float32Array): number {
  const rest = mask.length - size;
  if (rest === 0) return 0;
  let inside = 0;
  let outside = 0;
  for (let at = 0; at < mask.length; at++) {
    if (mask[at]) inside += gray[at]!;
    else outside += gray[at]!;
  }
  return Math.abs(inside / size - outside / rest);
}
