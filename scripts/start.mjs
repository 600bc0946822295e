// Builds the app and serves it together with the service that it talks to, at one address of this machine.
import { spawn } from 'node:child_process';
import { buildFolder, bundle } from './lib/bundles.mjs';
import { ensurePackages, giveUp, root } from './lib/setup.mjs';
import { step } from './lib/tasks.mjs';

ensurePackages();
if (!(await step('the app for the browser', () => bundle('web'))))
  giveUp('The app could not be built: the lines above say why.');

const service = spawn(process.execPath, ['--import', 'tsx', 'services/local/src/main.ts'], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, WEB: buildFolder('web') },
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal));
service.on('exit', (code) => process.exit(code ?? 0));
