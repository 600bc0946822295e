// What Chromium's pretended camera sees: a video that shows one QR code all the time.

import { writeFileSync } from 'node:fs';
import { encode } from 'uqr';
import config from './playwright.config';

const WIDTH = 640;
const HEIGHT = 480;
const DOT = 8;
const [BLACK, WHITE, GREY] = [16, 235, 128];

/** For `test.use`: the browser has a camera that shows this video. */
export function cameraWith(film: string) {
  const { launchOptions } = config.use ?? {};
  const camera = ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`];
  const args = [...(launchOptions?.args ?? []), ...camera];
  return { launchOptions: { ...launchOptions, args }, permissions: ['camera'] };
}

/** Writes the video there. */
export function filmCode(path: string, text: string) {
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
    path,
    Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420\n`), frame, frame]),
  );
}
