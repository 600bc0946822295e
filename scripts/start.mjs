// Builds the app and serves it together with the service that it talks to, at one address of this machine.
// `npm start e2e` does so with the build for journeys, in which a question stands in for the fingerprint.
import { buildFolder, bundle } from './lib/bundles.mjs';
import { ensurePackages, giveUp } from './lib/setup.mjs';
import { launch, step } from './lib/tasks.mjs';

ensurePackages();
const build = process.argv.includes('e2e') ? 'e2e' : 'web';
if (!(await step('the app for the browser', () => bundle(build))))
  giveUp('The app could not be built: the lines above say why.');

const service = launch(process.execPath, ['--import', 'tsx', 'services/local/src/main.ts'], {
  env: { ...process.env, WEB: buildFolder(build) },
});
service.on('exit', (code) => process.exit(code ?? 0));
