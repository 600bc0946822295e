// The app with live reload, in the browser and on a phone, beside a local service that restarts when it changes.
import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { ensurePackages, root } from './lib/setup.mjs';
import { bin } from './lib/tasks.mjs';

ensurePackages();

const port = Number(process.env.PORT ?? 8787);
const addressInNetwork = Object.values(networkInterfaces())
  .flat()
  .find((address) => address?.family === 'IPv4' && !address.internal)?.address;
// With HOST set, phones in the local network reach the service too, but not under the name "localhost".
const host = process.env.HOST ? (addressInNetwork ?? 'localhost') : 'localhost';
const service = process.env.RUVO_API_URL ?? `http://${host}:${port}`;

const env = {
  ...process.env,
  PORT: String(port),
  RUVO_API_URL: service,
  RUVO_EDGE_URL: process.env.RUVO_EDGE_URL ?? service,
};
const children = [
  spawn(bin('tsx'), ['watch', '--clear-screen=false', 'services/local/src/main.ts'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
    env,
  }),
  spawn(bin('expo'), ['start', '--web'], { cwd: join(root, 'apps/phone'), stdio: 'inherit', env }),
];
const end = () => {
  for (const child of children) child.kill();
};
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, end);
for (const child of children) child.on('exit', end);
