import { defineConfig } from '@playwright/test';

// Journeys through the app's build for Android, on a phone without a screen.
export default defineConfig({
  testDir: '.',
  globalSetup: './device/prepare.ts',
  outputDir: '../../.cache/phone-journeys',
  fullyParallel: true,
  workers: 6,
  // A busy machine can make one wait too long: a landing gets more tries, and the report names what needed them.
  retries: process.env.CI ? 2 : 0,
  forbidOnly: !!process.env.CI,
  timeout: 120_000,
  expect: { timeout: 15_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['dot'], ['json']] : 'list',
});
