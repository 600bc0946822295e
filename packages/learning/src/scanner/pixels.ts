// What the page finder does with the pixels of a photo. Every pass goes over flat arrays once.

export interface RgbaImage {
  width: number;
  height: number;
  /** Red, green, blue and alpha of each pixel, row by row. */
  data: Uint8Array | Uint8ClampedArray;
}

export interface GrayImage {
  /** From 0 to 255. */
  gray: Float32Array;
  width: number;
  height: number;
  /** How much smaller it is than its photo. */
  scale: number;
}

export function toGray({ width, height, data }: RgbaImage, maxSide = 256): GrayImage {
  const factor = Math.max(1, Math.max(width, height) / maxSide);
  const across = Math.max(1, Math.round(width / factor));
  const down = Math.max(1, Math.round(height / factor));
  const [scaleX, scaleY] = [width / across, height / down];
  const gray = new Float32Array(across * down);
  const counts = new Uint32Array(across * down);
  for (let y = 0, at = 0; y < height; y++) {
    const row = Math.min(down - 1, Math.floor(y / scaleY)) * across;
    for (let x = 0; x < width; x++, at += 4) {
      const cell = row + Math.min(across - 1, Math.floor(x / scaleX));
      gray[cell]! += 0.299 * data[at]! + 0.587 * data[at + 1]! + 0.114 * data[at + 2]!;
      counts[cell]! += 1;
    }
  }
  for (let cell = 0; cell < gray.length; cell++)
    gray[cell] = counts[cell]! > 0 ? gray[cell]! / counts[cell]! : 0;
  return { gray, width: across, height: down, scale: (scaleX + scaleY) / 2 };
}

interface Lines {
  /** How many lines there are, how long they are, and how far apart two of them and two of their values stand. */
  count: number;
  length: number;
  between: number;
  step: number;
}

/** The mean of each value and its neighbours along its line. Beyond an end stands the last value. */
function boxPass(from: Float32Array, to: Float32Array, lines: Lines, radius: number): void {
  const { count, length, between, step } = lines;
  for (let line = 0; line < count; line++) {
    const start = line * between;
    const valueAt = (place: number) => from[start + Math.min(length - 1, Math.max(0, place)) * step]!;
    let sum = 0;
    for (let place = -radius; place <= radius; place++) sum += valueAt(place);
    for (let place = 0; place < length; place++) {
      to[start + place * step] = sum / (2 * radius + 1);
      sum += valueAt(place + radius + 1) - valueAt(place - radius);
    }
  }
}

export function blur(values: Float32Array, width: number, height: number, radius = 2): Float32Array {
  const result = values.slice();
  if (radius <= 0) return result;
  const between = new Float32Array(values.length);
  const rows = { count: height, length: width, between: width, step: 1 };
  const columns = { count: width, length: height, between: 1, step: width };
  for (let round = 0; round < 2; round++) {
    boxPass(result, between, rows, radius);
    boxPass(between, result, columns, radius);
  }
  return result;
}

/** How strongly the picture changes at each pixel, and in which direction. */
export function sobel(values: Float32Array, width: number, height: number) {
  const mag = new Float32Array(values.length);
  const dir = new Float32Array(values.length);
  for (let y = 1; y < height - 1; y++) {
    for (let x = 1; x < width - 1; x++) {
      const at = y * width + x;
      const near = (dx: number, dy: number) => values[at + dy * width + dx]!;
      const gx = near(1, -1) + 2 * near(1, 0) + near(1, 1) - near(-1, -1) - 2 * near(-1, 0) - near(-1, 1);
      const gy = near(-1, 1) + 2 * near(0, 1) + near(1, 1) - near(-1, -1) - 2 * near(0, -1) - near(1, -1);
      mag[at] = Math.hypot(gx, gy);
      dir[at] = Math.atan2(gy, gx);
    }
  }
  return { mag, dir };
}

/** The value that separates the low from the high ones best. */
export function otsu(values: Float32Array, maxValue = 255): number {
  if (maxValue <= 0) return 0;
  const bins = new Uint32Array(256);
  for (const value of values) bins[Math.min(255, Math.max(0, Math.round((value * 255) / maxValue)))]! += 1;
  const all = bins.reduce((sum, count, bin) => sum + count * bin, 0);
  let best = 0;
  let most = 0;
  let lower = 0;
  let lowerSum = 0;
  for (let bin = 0; bin < 256; bin++) {
    lower += bins[bin]!;
    lowerSum += bins[bin]! * bin;
    if (lower === 0) continue;
    const upper = values.length - lower;
    if (upper === 0) break;
    const variance = lower * upper * (lowerSum / lower - (all - lowerSum) / upper) ** 2;
    if (variance > most) [most, best] = [variance, bin];
  }
  return (best * maxValue) / 255;
}

export interface Region {
  /** 1 for each of its pixels. */
  mask: Uint8Array;
  size: number;
}

/** Calls `visit` for the neighbours of a pixel: left, right, up and down. */
export function eachNeighbour(at: number, width: number, total: number, visit: (at: number) => void): void {
  const x = at % width;
  if (x > 0) visit(at - 1);
  if (x < width - 1) visit(at + 1);
  if (at >= width) visit(at - width);
  if (at < total - width) visit(at + width);
}

export function largestRegion(mask: Uint8Array, width: number): Region {
  const labels = new Int32Array(mask.length);
  const stack = new Int32Array(mask.length);
  let best = { label: -1, size: 0 };
  let label = 0;
  for (let start = 0; start < mask.length; start++) {
    if (!mask[start] || labels[start]) continue;
    label += 1;
    labels[start] = label;
    stack[0] = start;
    let size = 1;
    let waiting = 1;
    while (waiting > 0) {
      waiting -= 1;
      eachNeighbour(stack[waiting]!, width, mask.length, (next) => {
        if (!mask[next] || labels[next]) return;
        labels[next] = label;
        stack[waiting] = next;
        waiting += 1;
        size += 1;
      });
    }
    if (size > best.size) best = { label, size };
  }
  return { mask: Uint8Array.from(labels, (own) => (own === best.label ? 1 : 0)), size: best.size };
}
