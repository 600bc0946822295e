// Draws the letters in which the local service writes its web pages: `node scripts/art/draw-letters.mjs`.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { deflateRawSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { ensureChromium } from '../lib/chromium.mjs';
import { root } from '../lib/setup.mjs';

const SIZE = 40;
const HEIGHT = 52;
/**
 * The 95 characters from the space, 32, to "~", 126.
 */
const PRINTABLE = Array.from({ length: 95 }, (_, n) => String.fromCharCode(32 + n)).join('');
const LETTERS = `${PRINTABLE}éíñüäöß’“”…–·•€`;

/** Runs in the browser. Gives each letter's width, and how dark it is at each dot, from 0 to 15. */
function draw([letters, size, height]) {
  // This function is sent to the page as text, so it can't see the constants above and gets them
  // as its argument.
  const pen = document.createElement('canvas').getContext('2d', { willReadFrequently: true });
  const font = `${size}px "DejaVu Sans", sans-serif`;
  pen.font = font;
  // Whole numbers, because a width is also the canvas's and the length of a row of dots.
  const widths = [...letters].map((letter) => Math.round(pen.measureText(letter).width));
  const dots = [...letters].map((letter, at) => {
    // Setting its size clears the canvas and resets the pen, which is why the font is set again
    // for each letter.
    Object.assign(pen.canvas, { width: widths[at], height });
    Object.assign(pen, { font, textBaseline: 'middle' });
    pen.fillText(letter, 0, height / 2);
    const { data } = pen.getImageData(0, 0, widths[at], height);
    // Each dot has four bytes, and the fourth is its opacity. Dropping four bits turns 0 to 255
    // into 0 to 15: 200 becomes 12.
    return Array.from({ length: data.length / 4 }, (_, dot) => data[4 * dot + 3] >> 4);
  });
  return { widths, dots };
}

const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage();
const { widths, dots } = await page.evaluate(draw, [LETTERS, SIZE, HEIGHT]);
await browser.close();

/**
 * The letters follow each other without a mark between them. Only width times height tells where
 * one ends: a letter 25 wide takes 25 × 52 = 1300 bytes before packing.
 */
const packed = deflateRawSync(Buffer.from(dots.flat()), { level: 9 }).toString('base64');
const target = join(root, 'services/local/src/browser/letters.ts');
writeFileSync(
  target,
  `// Drawn by \`node scripts/art/draw-letters.mjs\`.

/** Every letter's shape: how dark it is at each dot, from 0 to 15, row by row. Packed, and in base64. */
export const LETTERS = {
  letters: ${JSON.stringify(LETTERS)},
  widths: ${JSON.stringify(widths)},
  size: ${SIZE},
  height: ${HEIGHT},
  dots: '${packed}',
};
`,
);
