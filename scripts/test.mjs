// Runs every check that must pass before a change lands. The last line says how many tests passed and failed.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { buildFolder, bundle } from './lib/bundles.mjs';
import { ensureChromium } from './lib/chromium.mjs';
import { ensurePackages, root } from './lib/setup.mjs';
import { staticChecks } from './lib/static-checks.mjs';
import { bin, capture, step } from './lib/tasks.mjs';

ensurePackages();
ensureChromium();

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

const patterns = step('no text stops a regular expression', () =>
  capture(process.execPath, [join(root, 'scripts/lib/check-patterns.mjs')]),
);

// One after the other: on a busy machine they would have to wait, and fail for it.
const phonePasses = androidBuilt && (await journeys('journeys on a phone without a screen', 'phone'));
const browserPasses =
  webBuilt &&
  galleryBuilt &&
  (await journeys('journeys in Chromium', 'e2e', {
    WEB_BUILD: buildFolder('web'),
    GALLERY_BUILD: buildFolder('gallery'),
  }));

const patternsPass = await patterns;

/** A report's journeys that passed only at another try. */
const unsteady = ({ specs = [], suites = [] }) => [
  ...specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky')),
  ...suites.flatMap(unsteady),
];

const units = readReport('units.json');
let [passed, failed] = [units?.numPassedTests ?? 0, units?.numFailedTests ?? 0];
for (const folder of ['phone', 'e2e']) {
  const report = readReport(`${folder}.json`) ?? {};
  const { expected = 0, flaky = 0, unexpected = 0 } = report.stats ?? {};
  passed += expected + flaky;
  failed += unexpected;
  for (const { file, line, title } of unsteady(report)) {
    console.log(`! tests/${folder}/${file}:${line} needed another try: ${title}`);
  }
}
console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = staticsPass && unitsPass && phonePasses && browserPasses && patternsPass ? 0 : 1;
