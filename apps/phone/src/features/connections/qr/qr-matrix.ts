import { encode } from 'uqr';

interface QrDrawing {
  /** Modules along each side of the code. */
  size: number;
  path: string;
  /** The side of the square in which it is drawn, with its margin. */
  viewBox: number;
}

/** A QR code as one outline: a box for every run of dark modules. */
export function qrMatrix(text: string, margin = 2): QrDrawing {
  const { size, data } = encode(text, { ecc: 'M', border: 0 });
  const path = data.map((row, y) => rowPath(row, margin, y + margin)).join('');
  return { size, path, viewBox: size + 2 * margin };
}

function rowPath(row: readonly boolean[], left: number, top: number): string {
  let path = '';
  for (let x = 0; x < row.length; x++) {
    if (!row[x]) continue;
    const start = x;
    while (row[x]) x++;
    path += `M${start + left} ${top}h${x - start}v1h${start - x}z`;
  }
  return path;
}
