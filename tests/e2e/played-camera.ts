// What Chromium's pretended camera sees: a video that shows one QR code all the time.

import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { encode } from 'uqr';

const WIDTH = 640;
const HEIGHT = 480;
const DOT = 8;
const [BLACK, WHITE, GREY] = [16, 235, 128];

const film = join(tmpdir(), `ruvo-film-${process.pid}.y4m`);

/** With these arguments, the browser has a camera that sees the film. */
export const CAMERA = ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`];

/** Films this code from now on. */
export function filmCode(text: string) {
  const { data, size } = encode(text, { border: 4 });
  const left = Math.floor((WIDTH - size * DOT) / 2);
  const top = Math.floor((HEIGHT - size * DOT) / 2);
  const light = Buffer.alloc(WIDTH * HEIGHT, WHITE);
  for (const [y, row] of data.entries()) {
    for (const [x, isDark] of row.entries()) {
      if (!isDark) continue;
      for (let line = 0; line < DOT; line++) {
        const at = (top + y * DOT + line) * WIDTH + left + x * DOT;
        light.fill(BLACK, at, at + DOT);
      }
    }
  }
  const colour = Buffer.alloc((WIDTH * HEIGHT) / 2, GREY);
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, colour]);
  writeFileSync(
    film,
    Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420\n`), frame, frame]),
  );
}
