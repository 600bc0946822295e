/*
 * Asks a callback for the colour of each dot, turns the rows into differences, compresses them and
 * wraps them in the three chunks that a plain PNG needs. The chunks must stand in this order,
 * header first and end last. The whole picture is held in memory, uncompressed, before it is
 * packed.
 */
import { crc32, deflateSync } from 'node:zlib';

/**
 * Channels go from 0 to 255. Fractions are fine, as they are rounded before use.
 */
export type Colour = readonly [red: number, green: number, blue: number];

const SIGNATURE = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];
/**
 * What follows the size in the header: 8 bits per channel, colour type RGB, and the standard
 * compression and filtering without interlacing.
 */
const EIGHT_BITS_RGB = [8, 2, 0, 0, 0];
/** Each pixel as its difference from the one on its left: even areas then take next to nothing. */
const BESIDE = 1;

/** A PNG file, painted dot by dot. */
export function madePng(
  width: number,
  height: number,
  colourAt: (x: number, y: number) => Colour,
): Uint8Array<ArrayBuffer> {
  // A row has one byte for its filter and three for each dot: 100 by 50 dots take 50 × 301 =
  // 15,050 bytes.
  const rows = Buffer.alloc(height * (3 * width + 1));
  let at = 0;
  for (let y = 0; y < height; y++) {
    rows[at++] = BESIDE;
    // Starts from zero in each row, since a decoder takes the dot before the first one as zero.
    let left: Colour = [0, 0, 0];
    for (let x = 0; x < width; x++) {
      const [red, green, blue] = colourAt(x, y);
      // Rounded before the subtraction: a decoder adds the differences up again, and rounding
      // errors would grow along the row.
      const dot: Colour = [Math.round(red), Math.round(green), Math.round(blue)];
      // A buffer keeps the low byte only, which is what the format wants: 10 - 200 = -190 is
      // stored as 66, and 200 + 66 = 266 comes back as 10.
      rows[at++] = dot[0] - left[0];
      rows[at++] = dot[1] - left[1];
      rows[at++] = dot[2] - left[2];
      left = dot;
    }
  }
  const size = Buffer.alloc(8);
  size.writeUInt32BE(width);
  size.writeUInt32BE(height, 4);
  const chunks = [
    chunk('IHDR', Buffer.from([...size, ...EIGHT_BITS_RGB])),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ];
  return Uint8Array.from(Buffer.concat([Buffer.from(SIGNATURE), ...chunks]));
}

function chunk(name: string, data: Buffer): Buffer {
  // The checksum covers the name and the data, while the length counts the data alone.
  const named = Buffer.concat([Buffer.from(name), data]);
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(data.length);
  check.writeUInt32BE(crc32(named));
  return Buffer.concat([length, named, check]);
}
