// Runs commands side by side: one line for each that passes, the whole output of each that fails.
import { spawn } from 'node:child_process';
import { root } from './setup.mjs';

const EXPO = { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', NODE_ENV: 'production' };

/** The environment in which the app is bundled: no questions, no calls home. */
export const bundlerEnv = (more = {}) => ({ ...process.env, ...EXPO, ...more });

export const bin = (name) => `${root}node_modules/.bin/${name}`;

const running = new Set();
process.on('exit', () => {
  for (const child of running) child.kill();
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(130));

// Between npm and this process stands a shell. When npm is ended, it ends the shell alone.
if (process.env.npm_lifecycle_event) {
  const shell = process.ppid;
  setInterval(() => process.ppid === shell || process.exit(130), 500).unref();
}

/** Starts what runs beside this process for as long as it does. */
export function launch(command, args, options) {
  const child = spawn(command, args, { cwd: root, stdio: 'inherit', ...options });
  running.add(child);
  child.on('exit', () => running.delete(child));
  return child;
}

/** Resolves to the command's exit code and what it printed. */
export function capture(command, args, options = {}) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { cwd: root, stdio: ['ignore', 'pipe', 'pipe'], ...options });
    running.add(child);
    let output = '';
    const keep = (chunk) => {
      output += chunk;
    };
    child.stdout.on('data', keep);
    child.stderr.on('data', keep);
    child.on('error', (error) => keep(`${error.message}\n`));
    child.on('close', (code) => {
      running.delete(child);
      resolve({ code: code ?? 1, output });
    });
  });
}

/** Runs one named step and tells how it went; false when it failed. */
export async function step(name, work) {
  const begun = performance.now();
  const { code, output, note = '' } = await work();
  const seconds = ((performance.now() - begun) / 1000).toFixed(1);
  if (code !== 0) console.log(`\n${output.trimEnd()}\n`);
  console.log(`${code === 0 ? '✓' : '✗'} ${name}${note && ` (${note})`}  ${seconds} s`);
  return code === 0;
}
