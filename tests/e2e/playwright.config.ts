import { defineConfig } from '@playwright/test';
import { findBrowsers } from '../../scripts/lib/chromium.mjs';
import { CAMERA } from './played-camera';

/** Chromium heeds the last such list alone: so here is all that Playwright switches off, and what nobody sees. */
const WITHOUT = [
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
  // The address bar's suggestions: two more pages beside each of ours, and a seventh of all processor time.
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxPopup',
];

const ARGS = [
  '--disable-quic',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  `--disable-features=${WITHOUT}`,
];

const { chromium, light } = findBrowsers();
/** What films, prints or opens a PDF. */
const WHOLE = /capture\.spec|@whole-browser/;

export default defineConfig({
  testDir: '.',
  globalSetup: './gallery/serve.ts',
  outputDir: '../../.cache/journeys',
  fullyParallel: true,
  // Each keeps more than one core busy.
  workers: '65%',
  // A busy machine can make one wait too long: `npm test` names what needed another try.
  retries: process.env.CI ? 2 : 1,
  forbidOnly: !!process.env.CI,
  timeout: 120_000,
  // A fact may need the app's next question to its server, and on a busy machine anything takes long.
  expect: { timeout: 20_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['dot'], ['json']] : 'list',
  use: {
    launchOptions: { executablePath: light, args: ARGS },
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    trace: 'on-first-retry',
  },
  projects: [
    {
      name: 'whole browser',
      grep: WHOLE,
      // One after the other they need only one browser.
      workers: 1,
      use: { launchOptions: { executablePath: chromium, args: [...ARGS, ...CAMERA] } },
    },
    { name: 'app', testIgnore: 'gallery/**', grepInvert: WHOLE },
    // Its pages are examined by scripts of others, which the app's own policy keeps out.
    { name: 'gallery', testMatch: 'gallery/**/*.spec.ts', use: { bypassCSP: true } },
  ],
});
