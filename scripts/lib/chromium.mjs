// The browsers in which the journeys run: a setting, the PATH, or Debian's packages where we may install them.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { giveUp } from './setup.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'];
const MAC = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];
const DEBIAN = '/usr/bin/chromium';
const LIGHT = 'chromium-headless-shell';

function findOnPath(names) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return names
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => existsSync(path));
}

/** `light` draws the same with less work, but is no whole browser. Where there is none, or one is named, both are one. */
export function findBrowsers() {
  const named = process.env.CHROMIUM;
  const chromium = named ?? findOnPath(NAMES) ?? MAC.find((path) => existsSync(path));
  return { chromium, light: named ?? findOnPath([LIGHT]) ?? chromium };
}

/** The whole one. Installs what is missing where that can be done. */
export function ensureChromium() {
  const { chromium, light } = findBrowsers();
  const isMissing = !chromium || (light === DEBIAN && !process.env.CHROMIUM);
  if (isMissing && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium for the journeys (once) …');
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    // Without a network it soon gives up.
    const apt = (...args) =>
      spawnSync('apt-get', ['-qq', '-o', 'Acquire::http::Timeout=10', ...args], {
        env,
        stdio: ['ignore', 'ignore', 'inherit'],
      });
    apt('update');
    apt('install', '-y', '--no-install-recommends', 'chromium', LIGHT);
  }
  return (
    findBrowsers().chromium ??
    giveUp(
      'The journeys need Chromium: install it, or name one with CHROMIUM=/path/to/chromium, and run the command again.',
    )
  );
}
