import { encode } from 'uqr';
import { expect, test } from 'vitest';
import { qrMatrix } from './qr-matrix';

/** Draws the outline again, module by module. */
function dotsOf(path: string, viewBox: number): string[] {
  const rows = Array.from({ length: viewBox }, () => Array<string>(viewBox).fill(' '));
  const boxes = path.matchAll(/M(\d+) (\d+)h(\d+)v1h-(\d+)z/g);
  let read = 0;
  for (const [box, x, y, width, back] of boxes) {
    expect(back).toBe(width);
    rows[Number(y)]?.fill('#', Number(x), Number(x) + Number(width));
    read += box.length;
  }
  expect(read).toBe(path.length);
  return rows.map((row) => row.join(''));
}

test.each([
  ['2@abc', 2, 21],
  ['2@ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz,0123456789', 4, 37],
])('"%s" with a margin of %i', (text, margin, size) => {
  const drawing = qrMatrix(text, margin);
  expect([drawing.size, drawing.viewBox]).toEqual([size, size + 2 * margin]);
  const side = ' '.repeat(margin);
  const blank = Array<string>(margin).fill(' '.repeat(drawing.viewBox));
  const { data } = encode(text, { ecc: 'M', border: 0, boostEcc: false });
  const code = data.map((row) => side + row.map((dark) => (dark ? '#' : ' ')).join('') + side);
  expect(dotsOf(drawing.path, drawing.viewBox)).toEqual([...blank, ...code, ...blank]);
});
