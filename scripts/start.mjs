// Builds the app and serves it together with the service that it talks to, at one address of this machine.
import { buildFolder, bundle } from './lib/bundles.mjs';
import { ensurePackages, giveUp } from './lib/setup.mjs';
import { launch, step } from './lib/tasks.mjs';

ensurePackages();
if (!(await step('the app for the browser', () => bundle('web'))))
  giveUp('The app could not be built: the lines above say why.');

const service = launch(process.execPath, ['--import', 'tsx', 'services/local/src/main.ts'], {
  env: { ...process.env, WEB: buildFolder('web') },
});
service.on('exit', (code) => process.exit(code ?? 0));
