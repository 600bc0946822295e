import { defineConfig } from '@playwright/test';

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

// `npm test` names the browser and the builds; a run by hand takes the usual places.
export default defineConfig({
  testDir: '.',
  globalSetup: './gallery/serve.ts',
  outputDir: '../../.cache/journeys',
  fullyParallel: true,
  workers: 6,
  // A busy machine can make one wait too long: a landing gets more tries, and the report names what needed them.
  retries: process.env.CI ? 2 : 0,
  forbidOnly: !!process.env.CI,
  timeout: 120_000,
  // A fact may need the app's next question to its server, and on a busy machine anything takes long.
  expect: { timeout: 20_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['dot'], ['json']] : 'list',
  use: {
    launchOptions: {
      executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
      args: [
        '--disable-quic',
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        `--disable-features=${WITHOUT}`,
      ],
    },
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    trace: 'on-first-retry',
  },
  projects: [
    { name: 'app', testIgnore: 'gallery/**' },
    // Its pages are examined by scripts of others, which the app's own policy keeps out.
    { name: 'gallery', testMatch: 'gallery/**/*.spec.ts', use: { bypassCSP: true } },
  ],
});
