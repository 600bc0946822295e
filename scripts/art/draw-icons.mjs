// Draws the app's icon and splash picture from the maker's symbol: `npx tsx scripts/art/draw-icons.mjs`.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import {
  MORVANE_INK,
  MORVANE_MARK_SIZE,
  MORVANE_RED,
  MORVANE_SQUARES_PATH,
  MORVANE_STAR_PATH,
} from '../../apps/phone/src/design/brand/morvane.ts';
import { ensureChromium } from '../lib/chromium.mjs';
import { root } from '../lib/setup.mjs';

const SIZE = 1024;

/** The part of the picture that the symbol takes; launchers cut off up to a third of an Android foreground. */
const ICONS = {
  icon: { share: 0.56, paper: '#ffffff', ink: MORVANE_INK },
  'android-foreground': { share: 0.42, ink: MORVANE_INK },
  'android-monochrome': { share: 0.42, ink: '#000000', star: '#000000' },
  // Android takes only its shape.
  notification: { share: 0.92, ink: '#ffffff', star: '#ffffff' },
  'splash-light': { share: 0.6, ink: MORVANE_INK },
  'splash-dark': { share: 0.6, ink: '#ffffff' },
};

function picture({ share, paper = 'none', ink, star = MORVANE_RED }) {
  const scale = (SIZE * share) / MORVANE_MARK_SIZE;
  const margin = (SIZE * (1 - share)) / 2;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}">
    <rect width="100%" height="100%" fill="${paper}"/>
    <g transform="translate(${margin} ${margin}) scale(${scale})">
      <path fill="${ink}" d="${MORVANE_SQUARES_PATH}"/><path fill="${star}" d="${MORVANE_STAR_PATH}"/>
    </g></svg>`;
}

const folder = join(root, 'apps/phone/src/assets/icons');
mkdirSync(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage({ viewport: { width: SIZE, height: SIZE } });
for (const [name, icon] of Object.entries(ICONS)) {
  await page.setContent(`<body style="margin:0">${picture(icon)}</body>`);
  await page.screenshot({ path: join(folder, `${name}.png`), omitBackground: true });
}

// A browser's tab takes a small one, in a file that begins with a list of its pictures.
const SMALL = 48;
await page.setViewportSize({ width: SMALL, height: SMALL });
await page.setContent(`<body style="margin:0;zoom:${SMALL / SIZE}">${picture(ICONS.icon)}</body>`);
const small = await page.screenshot();
const list = Buffer.from([0, 0, 1, 0, 1, 0, SMALL, SMALL, 0, 0, 1, 0, 32, 0, 0, 0, 0, 0, 22, 0, 0, 0]);
list.writeUInt32LE(small.length, 14);
writeFileSync(join(root, 'apps/phone/public/favicon.ico'), Buffer.concat([list, small]));
await browser.close();
