import { defineConfig } from '@playwright/test';

// Journeys through the app's build for Android, on a phone without a screen.
export default defineConfig({
  testDir: '.',
  globalSetup: './device/prepare.ts',
  outputDir: '../../.cache/phone-journeys',
  fullyParallel: true,
  workers: '75%',
  // A busy machine can make one wait too long: `npm test` names what needed another try.
  retries: process.env.CI ? 2 : 1,
  forbidOnly: !!process.env.CI,
  timeout: 120_000,
  expect: { timeout: 15_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['dot'], ['json']] : 'list',
});
