// Draws the mascot's pictures for the app, one per pose by day and by night: `node scripts/art/draw-mascot.mjs`.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { ensureChromium } from '../lib/chromium.mjs';
import { root } from '../lib/setup.mjs';
import { PALETTES } from './mascot/palettes.mjs';
import { POSES, picture } from './mascot/poses.mjs';

/** Three pixels for each point of the largest box that shows it. */
const SIZE = 400;
const FOLDERS = { day: 'mascot', night: 'mascot-dark' };

/** Runs in the browser. */
async function toWebp([svg, size]) {
  const image = new Image(size, size);
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = size;
  canvas.getContext('2d').drawImage(image, 0, 0, size, size);
  return canvas.toDataURL('image/webp', 0.9).split(',')[1];
}

const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage();
for (const [scheme, folder] of Object.entries(FOLDERS)) {
  const target = join(root, 'apps/phone/src/assets', folder);
  mkdirSync(target, { recursive: true });
  for (const pose of Object.keys(POSES)) {
    const webp = await page.evaluate(toWebp, [picture(PALETTES[scheme], pose), SIZE]);
    writeFileSync(join(target, `${pose}.webp`), webp, 'base64');
  }
}
await browser.close();
