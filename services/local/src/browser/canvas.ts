/*
 * Paints into memory and hands the result out as a PNG. When the module loads, it unpacks one
 * table of letter dots and notes where each letter starts in it. `fill` and `write` then both go
 * through `#mix`, which clips at the edges and blends into a buffer of three bytes per pixel that
 * `png` reads back.
 */
import { inflateRawSync } from 'node:zlib';
import { type Colour, madePng } from '../made-png';
import { LETTERS } from './letters';

export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

interface Letter {
  width: number;
  /** Where its first dot is. */
  at: number;
}

const ALPHABET = new Map<string, Letter>();
let dotCount = 0;
// Letters lie one after another in the dots, each with width × height of them. With a height of 10
// and widths of 5 and 7, they start at 0 and 50, and a third at 120.
for (const [n, letter] of [...LETTERS.letters].entries()) {
  const width = LETTERS.widths[n] ?? 0;
  ALPHABET.set(letter, { width, at: dotCount });
  dotCount += width * LETTERS.height;
}
const DOTS = inflateRawSync(Buffer.from(LETTERS.dots, 'base64'));

/**
 * Characters that the table lacks are dropped, so `textWidth` and `write` agree on how long a text
 * is.
 */
const lettersOf = (text: string) => [...text].flatMap((letter) => ALPHABET.get(letter) ?? []);

export const textWidth = (text: string, size: number) =>
  lettersOf(text).reduce((sum, { width }) => sum + width, 0) * (size / LETTERS.size);

/** A picture that is painted with boxes and lines of text, in pixels. */
export class Canvas {
  readonly #dots: Uint8Array;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.#dots = new Uint8Array(width * height * 3);
  }

  /** With `radius` its corners are round. */
  fill({ x, y, w, h }: Box, colour: Colour, radius = 0) {
    for (let row = Math.max(0, y); row < Math.min(this.height, y + h); row++) {
      // Each row is shortened by how far the corner's circle has curved in there. With a height of
      // 92 and a radius of 46, the top row is 0.5 from the edge, so it rises 45.5 and loses 39
      // pixels at both ends; the middle rows lose none.
      const fromEdge = Math.min(row - y, y + h - 1 - row) + 0.5;
      const rise = Math.max(0, radius - fromEdge);
      const inset = Math.round(radius - Math.sqrt(radius ** 2 - rise ** 2));
      for (let column = x + inset; column < x + w - inset; column++) this.#mix(column, row, colour, 1);
    }
  }

  /** One line: `y` is its middle. */
  write(text: string, x: number, y: number, size: number, colour: Colour) {
    const scale = LETTERS.size / size;
    const top = Math.round(y - LETTERS.height / scale / 2);
    let left = x;
    for (const letter of lettersOf(text)) {
      const right = left + letter.width / scale;
      for (let row = 0; row < LETTERS.height / scale; row++) {
        // `left` stays a fraction and only the column is rounded, so rounding errors don't add up
        // along the line. A column rounded down can lie before the letter, where `darknessAt`
        // gives 0.
        for (let column = Math.round(left); column < right; column++) {
          const darkness = darknessAt(letter, (column - left) * scale, row * scale);
          if (darkness > 0) this.#mix(column, top + row, colour, darkness);
        }
      }
      left = right;
    }
  }

  png() {
    return madePng(this.width, this.height, (x, y) => {
      const at = 3 * (y * this.width + x);
      return [this.#dots[at] ?? 0, this.#dots[at + 1] ?? 0, this.#dots[at + 2] ?? 0];
    });
  }

  #mix(x: number, y: number, colour: Colour, share: number) {
    // Without this check, a point past the right edge would land in the next row.
    if (x < 0 || x >= this.width || y < 0 || y >= this.height) return;
    const at = 3 * (y * this.width + x);
    for (let n = 0; n < 3; n++) {
      const old = this.#dots[at + n] ?? 0;
      this.#dots[at + n] = Math.round(old + ((colour[n] ?? 0) - old) * share);
    }
  }
}

function darknessAt({ width, at }: Letter, x: number, y: number): number {
  const [column, row] = [Math.floor(x), Math.floor(y)];
  if (column < 0 || column >= width || row >= LETTERS.height) return 0;
  return (DOTS[at + row * width + column] ?? 0) / 15;
}
