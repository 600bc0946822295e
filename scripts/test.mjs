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

// Simulations have a time limit, and a first build takes all of a machine: so the builds come after the tests.
const [staticsPass, unitsPass] = await Promise.all([
  staticChecks(),
  step('unit tests', () =>
    capture(bin('vitest'), [
      'run',
      '--reporter=dot',
      '--reporter=json',
      `--outputFile.json=${join(reports, 'units.json')}`,
    ]),
  ),
]);
const [webBuilt, androidBuilt, galleryBuilt] = await Promise.all([
  step('the app for the browser', () => bundle('web')),
  step('the app for Android', () => bundle('android')),
  step('the gallery', () => bundle('gallery')),
  step('the app with stand-ins for journeys', () => bundle('e2e')),
]);

/** Runs all journeys of a folder in `tests`. */
const journeys = (name, folder, env = {}) =>
  step(name, () =>
    capture(bin('playwright'), ['test', '--config', `tests/${folder}`], {
      env: { ...process.env, ...env, PLAYWRIGHT_JSON_OUTPUT_NAME: join(reports, `${folder}.json`) },
    }),
  );

// One after the other: on a busy machine they would have to wait, and fail for it.
const phonePasses = androidBuilt && (await journeys('journeys on a phone without a screen', 'phone'));
const browserPasses =
  webBuilt &&
  galleryBuilt &&
  (await journeys('journeys in Chromium', 'e2e', {
    CHROMIUM: chromium,
    WEB_BUILD: buildFolder('web'),
    GALLERY_BUILD: buildFolder('gallery'),
  }));

const units = readReport('units.json');
let [passed, failed] = [units?.numPassedTests ?? 0, units?.numFailedTests ?? 0];
for (const folder of ['phone', 'e2e']) {
  const { expected = 0, flaky = 0, unexpected = 0 } = readReport(`${folder}.json`)?.stats ?? {};
  passed += expected + flaky;
  failed += unexpected;
}
console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = staticsPass && unitsPass && phonePasses && browserPasses ? 0 : 1;
