// Lets a monkey loose on the app, on a phone without a screen. It lives one short life after the other for some minutes.
//   MINUTES=20 FIRST=1000 npm run monkey   the lives from seed 1000 on; once the app is built, several may run
//   SEED=1007 npm run monkey               lives that one again and tells each step
//   SEED=1007 SHRINK=1 npm run monkey      finds the fewest steps to its last trouble, which takes some minutes
import { spawn } from 'node:child_process';
import { ensurePackages, root } from './lib/setup.mjs';

ensurePackages();
const options = ['--import', 'tsx', 'tests/phone/monkey/main.ts'];
const monkey = spawn(process.execPath, options, { cwd: root, stdio: 'inherit' });
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => monkey.kill(signal));
monkey.on('exit', (code) => process.exit(code ?? 1));
