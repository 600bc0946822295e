// Runs every check that must pass before a change lands. The last line says how many tests passed and failed.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { buildFolder, bundle } from './lib/bundles.mjs';
import { ensureChromium } from './lib/chromium.mjs';
import { ensurePackages, root } from './lib/setup.mjs';
import { staticChecks } from './lib/static-checks.mjs';
import { bin, capture, step } from './lib/tasks.mjs';

ensurePackages();
const chromium = ensureChromium();

const reports = join(root, '.cache/reports');
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

const readReport = (name) => {
  try {
    return JSON.parse(readFileSync(join(reports, name), 'utf8'));
  } catch {
    return undefined; // the runner stopped before it could write one, and has said why
  }
};

const [staticsPass, unitsPass, webBuilt, androidBuilt, galleryBuilt] = await Promise.all([
  staticChecks(),
  step('unit tests', () =>
    capture(bin('vitest'), [
      'run',
      '--reporter=dot',
      '--reporter=json',
      `--outputFile.json=${join(reports, 'units.json')}`,
    ]),
  ),
  step('the app for the browser', () => bundle('web')),
  step('the app for Android', () => bundle('android')),
  step('the gallery', () => bundle('gallery')),
  step('the app with stand-ins for journeys', () => bundle('e2e')),
]);

// The journeys run alone: on a busy machine they would have to wait, and fail for it.
const journeysPass =
  webBuilt &&
  galleryBuilt &&
  (await step('journeys in Chromium', () =>
    capture(bin('playwright'), ['test', '--config', 'tests/e2e'], {
      env: {
        ...process.env,
        CHROMIUM: chromium,
        WEB_BUILD: buildFolder('web'),
        GALLERY_BUILD: buildFolder('gallery'),
        PLAYWRIGHT_JSON_OUTPUT_NAME: join(reports, 'journeys.json'),
      },
    }),
  ));

const units = readReport('units.json');
const journeys = readReport('journeys.json')?.stats;
const passed = (units?.numPassedTests ?? 0) + (journeys?.expected ?? 0) + (journeys?.flaky ?? 0);
const failed = (units?.numFailedTests ?? 0) + (journeys?.unexpected ?? 0);
console.log(`\n${passed} passed, ${failed} failed`);
const allPass = staticsPass && unitsPass && androidBuilt && journeysPass;
process.exitCode = allPass ? 0 : 1;
